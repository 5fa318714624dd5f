import { Component, forwardRef, inject, input, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonIcon } from '@app/core/icons';
import { readNumber } from '@app/core/numbers';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TypedOverDirective } from './typed-over.directive';
import { ValueControl } from './value-control';

/** A small number with minus and plus buttons, which can also be typed. The value is a string of digits: at least "1", or empty. */
@Component({
  selector: 'app-count-up',
  imports: [IonIcon, NotTranslatePipe],
  hostDirectives: [TypedOverDirective],
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => CountUpComponent), multi: true }],
  host: { class: 'field' },
  styles: `
    .count {
      display: flex;
      align-items: stretch;
      min-height: 52px;
      border: 1px solid var(--zg-line-field);
      border-radius: var(--zg-r-m);
      &:focus-within {
        border-color: var(--zg-accent);
        box-shadow: inset 0 0 0 1px var(--zg-accent);
      }
    }
    button {
      flex: none;
      display: grid;
      place-items: center;
      width: 56px;
    }
    input {
      flex: 1;
      min-width: 0;
      margin: 8px 0;
      border: solid var(--zg-line);
      border-width: 0 1px;
      outline: 0;
      text-align: center;
      font: 700 18px/26px var(--zg-font);
      font-variant-numeric: tabular-nums;
    }
  `,
  template: `
    <div class="lab" aria-hidden="true">{{ label() }}</div>
    <div class="count">
      <button type="button" [attr.aria-label]="'one-less' | notTranslate" (click)="decrementCount()">
        <ion-icon name="remove-outline" aria-hidden="true" />
      </button>
      <input
        #input
        type="text"
        inputmode="numeric"
        autocomplete="off"
        maxlength="3"
        [attr.aria-label]="label()"
        [value]="text()"
        (input)="restrictNumeric(input)"
        (blur)="touched()"
      />
      <button type="button" [attr.aria-label]="'one-more' | notTranslate" (click)="incrementCount()">
        <ion-icon name="add-outline" aria-hidden="true" />
      </button>
    </div>
  `,
})
export class CountUpComponent extends ValueControl<string> {
  readonly label = input<string | null | undefined>('');
  readonly text = signal('');
  private readonly typedOver = inject(TypedOverDirective);

  decrementCount(): void {
    if (Number(this.text()) > 1) this.setValue(Number(this.text()) - 1);
  }
  incrementCount(): void {
    this.setValue(Number(this.text()) + 1);
  }
  /** Keeps only whole numbers above 0. */
  restrictNumeric(input: HTMLInputElement): void {
    this.setValue(readNumber(input.value).replace(/\..*|^0/g, ''));
    input.value = this.text();
  }
  private setValue(value: number | string): void {
    this.text.set(String(value));
    this.changed(this.text());
  }

  writeValue(value: string | number | null): void {
    this.typedOver.isTyped = false;
    this.text.set(String(value ?? ''));
  }
}
