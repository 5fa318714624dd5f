import { booleanAttribute, Component, EventEmitter, forwardRef, Input, Output } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from '@app/core/icons';
import { grouped } from '@app/core/money';
import { decimalSign, numberPart, plainNumber, readNumber } from '@app/core/numbers';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import chevronDownOutline from '@icons/chevron-down-outline.svg';
import { ValueControl } from './value-control';

/**
 * An amount or a quantity, as the control of an `app-field`: the currency before it, the unit after it. Its value is a
 * number, or null. It takes what people in all countries type or paste, and shows how it was read as soon as they leave it,
 * in the way in which the whole app writes numbers. Where the page listens to `pickCurrency` or `pickUnit`, a tap on it asks
 * for another one.
 */
@Component({
  selector: 'app-amount-field',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'row grow' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => AmountFieldComponent), multi: true }],
  styles: `
    :host {
      gap: 8px;
    }
    .pre {
      display: flex;
      align-items: center;
      gap: 4px;
      min-height: 44px;
      max-width: 50%;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
    .bad {
      color: var(--zg-bad);
    }
  `,
  template: `
    @if (pickCurrency.observed) {
      <button type="button" class="pre" [disabled]="isDisabled" (click)="pickCurrency.emit()">
        {{ currency || ('Choose' | notTranslate) }} <ion-icon name="chevron-down-outline" class="s" aria-hidden="true" />
      </button>
    } @else if (currency) {
      <span class="dim">{{ currency }}</span>
    }
    <input
      #input
      type="text"
      inputmode="decimal"
      autocomplete="off"
      [value]="text"
      [placeholder]="placeholder"
      [disabled]="isDisabled"
      (input)="type(input, $event)"
      (blur)="leave()"
    />
    @if (pickUnit.observed) {
      <button type="button" class="pre" [class.bad]="isUnitMissing" [disabled]="isDisabled" (click)="pickUnit.emit()">
        {{ unit ? (per ? '/' : '') + unit : ('unit' | notTranslate) }} <ion-icon name="chevron-down-outline" class="s" aria-hidden="true" />
      </button>
    } @else if (unit) {
      <span class="dim">{{ (per ? '/' : '') + unit }}</span>
    }
  `,
})
export class AmountFieldComponent extends ValueControl<number | null> {
  @Input() currency?: string | null;
  @Input() unit?: string | null;
  /** The amount is a price for one unit. */
  @Input({ transform: booleanAttribute }) per = false;
  @Input() isUnitMissing = false;
  @Input() placeholder = '';
  @Output() readonly pickCurrency = new EventEmitter<void>();
  @Output() readonly pickUnit = new EventEmitter<void>();

  text = '';
  /** The number in plain digits, as many as were typed. */
  private digits = '';
  /** The app has written what stands in the field, so a point in it leads the decimals on every phone. */
  private isOwnText = false;
  private isGrouped = false;

  constructor() {
    super();
    addIcons({ chevronDownOutline });
  }

  leave(): void {
    this.show();
    this.touched();
  }

  /** Whatever isn't part of a number goes at once. */
  type(input: HTMLInputElement, event: Event): void {
    const { data, inputType } = event as InputEvent;
    const isKey = /^(delete|insertText)/.test(inputType) && (data?.length ?? 1) === 1;
    const caret = input.selectionEnd ?? input.value.length;
    let [before, behind] = [input.value.slice(0, caret), input.value.slice(caret)];
    if (isKey && this.isGrouped) {
      // With the first key the signs go that the app has put between the groups.
      before = before.slice(0, -1).replace(/,/g, '') + (data === ',' ? data : before.slice(-1).replace(',', ''));
      behind = behind.replace(/,/g, '');
    }
    this.isGrouped = false;
    const typed = numberPart(before + behind);
    // Only a point that the app has written is its own. One that comes by a key means what it means on this phone.
    if (!isKey || !this.text.includes('.') || !typed.includes('.')) this.isOwnText = false;
    this.text = isKey && data === ',' && decimalSign() === ',' ? this.withPoint(typed) : typed;
    if (input.value !== this.text) {
      input.value = this.text;
      const place = Math.max(0, this.text.length - behind.length);
      input.setSelectionRange(place, place);
    }
    this.digits = readNumber(this.text, this.isOwnText ? '.' : decimalSign());
    this.changed(this.digits ? Number(this.digits) : null);
  }
  /** Where the keypad's decimal sign is a comma, it becomes the app's own while the user looks on. Points before it made groups. */
  private withPoint(typed: string): string {
    if (this.isOwnText && typed.includes('.')) return typed.replace(/,/g, '');
    this.isOwnText = true;
    return typed.replace(/\./g, '').replace(',', '.').replace(/,/g, '');
  }

  writeValue(value: number | string | null): void {
    this.digits = typeof value === 'number' ? plainNumber(value) : readNumber(value ?? '', '.');
    this.show();
  }
  private show(): void {
    this.text = grouped(this.digits, this.currency);
    this.isOwnText = !!this.text;
    this.isGrouped = this.text !== this.digits;
  }
}
