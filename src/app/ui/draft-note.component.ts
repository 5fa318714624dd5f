import { Component, inject, output } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** At the head of a form that came back as its user left it, with the way to an empty one. */
@Component({
  selector: 'app-draft-note',
  imports: [NotTranslatePipe],
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 12px;
      padding: 4px 4px 4px 16px;
      border-bottom: var(--zg-hair);
      background: var(--zg-wash);
      font: var(--zg-t-s);
    }
    span {
      flex: 1;
    }
    .btn {
      width: auto;
    }
  `,
  template: `<span role="status">{{ 'This is what you wrote last time.' | notTranslate }}</span>
    <button class="btn text" type="button" (click)="ask()">{{ 'Start again' | notTranslate }}</button>`,
})
export class DraftNoteComponent {
  /** The user wants an empty form, and knows what goes with it. */
  readonly restart = output<void>();
  private readonly overlays = inject(Overlays);

  async ask(): Promise<void> {
    const isSure = await this.overlays.ask({
      title: translate('start-again-question'),
      text: translate('start-again-text'),
      yes: translate('Start again'),
      no: translate('cancel'),
      isLoss: true,
    });
    if (isSure) this.restart.emit();
  }
}
