import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** At the head of a form that came back as its user left it, with the way to an empty one. */
@Component({
  selector: 'app-draft-note',
  imports: [NotTranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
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
    <button class="btn text" type="button" (click)="restart.emit()">{{ 'Start again' | notTranslate }}</button>`,
})
export class DraftNoteComponent {
  readonly restart = output<void>();
}
