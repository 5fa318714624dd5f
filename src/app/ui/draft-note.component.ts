import { Component, inject, output } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** Shown above a form that was restored from a draft, with a button that empties it. */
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
    <button class="btn text" type="button" (click)="confirmRestart()">{{ 'Start again' | notTranslate }}</button>`,
})
export class DraftNoteComponent {
  /** The user confirmed that the draft can be deleted. */
  readonly restart = output<void>();
  private readonly overlays = inject(Overlays);

  async confirmRestart(): Promise<void> {
    const isSure = await this.overlays.ask({
      title: translate('start-again-question'),
      text: translate('start-again-text'),
      yes: translate('Start again'),
      no: translate('cancel'),
      isDestructive: true,
    });
    if (isSure) this.restart.emit();
  }
}
