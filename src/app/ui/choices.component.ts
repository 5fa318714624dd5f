import { Component, forwardRef, input, model, output } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonIcon } from '@app/core/icons';
import type { Choice } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ValueControl } from './value-control';

/**
 * A short list as buttons, all visible below their label, of which one can be chosen; the value is its name. Works as a
 * form control, or on its own with `value` and `choose`.
 */
@Component({
  selector: 'app-choices',
  imports: [IonIcon, NotTranslatePipe],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => ChoicesComponent), multi: true }],
  host: { class: 'field' },
  styles: `
    :host {
      container-type: inline-size;
    }
    [role='radiogroup'] {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
    /* Two in a line, or one where a word needs more than half of it. A word longer than the line breaks. */
    button {
      flex: 0 1 calc(50% - 4px);
      min-width: auto;
      max-width: 100%;
      min-height: 56px;
      padding: 8px 12px;
      border: 1px solid var(--zg-line-field);
      border-radius: var(--zg-r-m);
      font-weight: 600;
    }
    @container (width < 16em) {
      :has(> :nth-child(3)) > button {
        flex-basis: 100%;
      }
    }
    /* A long word needs all of its half. */
    @media (max-width: 359px) {
      button {
        padding-inline: 8px;
      }
    }
    [aria-checked='true'] {
      border-color: var(--zg-accent);
      background: var(--zg-accent-tint);
      color: var(--zg-accent);
      box-shadow: inset 0 0 0 1px var(--zg-accent);
    }
  `,
  template: `
    <div class="lab" aria-hidden="true">{{ label() }}</div>
    <div role="radiogroup" [attr.aria-label]="label()">
      @for (option of options(); track option._id) {
        @let name = option.category_name;
        <button type="button" role="radio" [attr.aria-checked]="name === value()" [disabled]="isDisabled()" (click)="selectOption(name)">
          {{ name | notTranslate }}
        </button>
      }
    </div>
    @if (error()) {
      <p class="hint bad" role="alert"><ion-icon name="alert-circle-outline" class="s" aria-hidden="true" />{{ error() }}</p>
    }
  `,
})
export class ChoicesComponent extends ValueControl<string> {
  readonly label = input<string | null | undefined>('');
  readonly options = input.required<readonly Choice[]>();
  readonly value = model<string | null>();
  readonly error = input<string | null>();
  readonly choose = output<string>();

  /** A second tap on the current choice emits nothing, so fields that depend on the choice aren't reset. */
  selectOption(name: string): void {
    if (name === this.value()) return;
    this.value.set(name);
    this.changed(name);
    this.choose.emit(name);
  }

  writeValue(value: string | null): void {
    this.value.set(value);
  }
}
