import { Component, computed, input } from '@angular/core';
import { SkeletonComponent } from '@app/ui/skeleton.component';

/** The skeleton of posts that are loading. */
@Component({
  selector: 'app-posts-waiting',
  imports: [SkeletonComponent],
  styles: `
    section {
      padding: 8px 16px 20px;
      border-bottom: 1px solid var(--zg-off-mark);
    }
  `,
  template: `
    @for (_ of places(); track $index) {
      <section><app-skeleton [count]="1" /><app-skeleton kind="text" /></section>
    }
  `,
})
export class PostsWaitingComponent {
  readonly count = input(3);
  readonly places = computed(() => Array.from({ length: this.count() }));
}
