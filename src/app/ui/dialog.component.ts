import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/**
 * The frame of a small question: what is asked, what follows from it, and buttons whose words are verbs, the way out
 * first. The buttons stand directly in it.
 */
@Component({
  selector: 'app-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'dialog', '[attr.title]': 'null' },
  template: `
    @if (title()) {
      <h2>{{ title() }}</h2>
    }
    <div class="dialog-text"><ng-content /></div>
    <div class="two"><ng-content select="button" /></div>
  `,
})
export class DialogComponent {
  readonly title = input<string | null>();
}
