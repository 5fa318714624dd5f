import { Component, Input } from '@angular/core';
import type { Patience } from '@app/core/patience';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** In an `app-act`, above the button: that the answer to it takes long, or why nothing came of it. */
@Component({
  selector: 'app-outcome',
  imports: [NotTranslatePipe],
  template: `
    @if (failure) {
      <p class="hint bad" role="alert">{{ failure }}</p>
    }
    @if (waiting.isSlow) {
      <p role="status">{{ 'The connection is slow. We are still trying.' | notTranslate }}</p>
    }
  `,
})
export class OutcomeComponent {
  @Input({ required: true }) waiting!: Patience;
  @Input() failure?: string | null;
}
