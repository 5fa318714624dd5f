import { booleanAttribute, Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { FieldComponent } from './field.component';

/** A field that is filled by choosing. It shows the value, and `pick` asks the page to open the picker. The page keeps the value. */
@Component({
  selector: 'app-pick-field',
  imports: [FieldComponent, IonIcon, NotTranslatePipe],
  styles: '.ib { margin-right: -12px; }',
  template: `<app-field
    [label]="label()"
    [optional]="optional()"
    [hint]="hint()"
    [error]="error() || (isInvalid() && !value() ? ('choose-something' | notTranslate) : '')"
    [isInvalid]="isInvalid()"
  >
    <button type="button" class="pick" [disabled]="disabled()" (click)="pick.emit()">
      <ng-content />
      <span class="grow" [class.dim]="!value()">{{ value() || placeholder() || ('Choose' | notTranslate) }}</span>
      <ion-icon name="chevron-down-outline" class="s go-i" aria-hidden="true" />
    </button>
    @if (clearable() && value() && !disabled()) {
      <button class="ib" type="button" [attr.aria-label]="('Clear' | notTranslate) + ' ' + label()" (click)="cleared.emit()">
        <ion-icon name="close-circle" class="s" aria-hidden="true" />
      </button>
    }
  </app-field>`,
})
export class PickFieldComponent {
  readonly label = input<string | null | undefined>('');
  readonly value = input<string | null>();
  readonly placeholder = input<string | null>();
  readonly optional = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Shows a button that clears the choice. */
  readonly clearable = input(false, { transform: booleanAttribute });
  readonly hint = input<string | null>();
  readonly error = input<string | null>();
  /** Marks the field as wrong. If nothing was chosen, it says so; otherwise the error is shown elsewhere. */
  readonly isInvalid = input(false, { transform: booleanAttribute });
  readonly pick = output<void>();
  readonly cleared = output<void>();
}
