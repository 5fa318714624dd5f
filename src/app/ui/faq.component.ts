import { booleanAttribute, Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** The button that opens the FAQ, for an `app-head` or, as `head`, for an `app-sheet`. */
@Component({
  selector: 'app-faq',
  imports: [IonIcon, NotTranslatePipe],
  template: `<button
    class="ib"
    type="button"
    [disabled]="disabled()"
    [attr.aria-label]="'questions-and-answers' | notTranslate"
    (click)="opened.emit()"
  >
    <ion-icon name="help-circle-outline" aria-hidden="true" />
  </button>`,
})
export class FaqComponent {
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly opened = output<void>();
}
