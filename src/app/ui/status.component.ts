import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** How things stand: done, waiting, under way, failed, or over. */
export type Tone = 'good' | 'wait' | 'info' | 'bad' | 'off';

/** What is so, as a dot and words: `<app-status tone="wait">Lender is checking</app-status>`. */
@Component({
  selector: 'app-status',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class]': '"st " + tone()', '[style.--m]': 'mark()' },
  template: `<ng-content />`,
})
export class StatusComponent {
  readonly tone = input<Tone>('off');
  /** The colour that a status has for good; it becomes the dot, the words stay readable. */
  readonly mark = input<string | null>();
}
