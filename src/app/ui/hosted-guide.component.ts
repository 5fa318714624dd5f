import { Component, input, type OnInit, signal } from '@angular/core';
import { finalize, type Observable } from 'rxjs';
import { Latest } from '@app/core/latest';
import { Failure } from '@app/core/server-message';
import type { Guide, Hosted } from '@app/records/hosted';
import { ErrorComponent } from './error.component';
import { GuideComponent } from './guide.component';
import { SkeletonComponent } from './skeleton.component';

/** A guide that the platform hosts, from its request to its last remark: `<app-hosted-guide [load]="steps" />`. */
@Component({
  selector: 'app-hosted-guide',
  imports: [ErrorComponent, GuideComponent, SkeletonComponent],
  host: { class: 'sec' },
  template: `
    @if (guide(); as guide) {
      <app-guide [guide]="guide" />
    } @else if (failure()) {
      <app-error [error]="failure()" (retry)="ask()" />
    } @else {
      <app-skeleton kind="text" [count]="9" />
    }
  `,
})
export class HostedGuideComponent implements OnInit {
  readonly load = input.required<() => Observable<Hosted<Guide>>>();

  readonly guide = signal<Guide | undefined>(undefined);
  readonly failure = signal<unknown>(undefined);
  /** What stands below it has its place, and shows from now on. */
  readonly isSettled = signal(false);
  private readonly asking = new Latest();

  ngOnInit(): void {
    this.ask();
  }
  ask(): void {
    this.failure.set(undefined);
    this.asking.run = this.load()()
      .pipe(finalize(() => this.isSettled.set(true)))
      .subscribe({
        next: answer => {
          // One that its editors have emptied comes as an empty text.
          if (answer?.value) this.guide.set(answer.value);
          else this.failure.set(new Failure(500));
        },
        error: failure => this.failure.set(failure),
      });
  }
}
