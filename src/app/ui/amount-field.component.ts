import { booleanAttribute, Component, forwardRef, inject, input, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonIcon } from '@app/core/icons';
import { unambiguousDigits, grouped, minorDigits } from '@app/core/money';
import { decimalSign, numberPart, plainNumber, possibleNumbers, readNumber } from '@app/core/numbers';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TypedOverDirective } from './typed-over.directive';
import { ValueControl } from './value-control';

/**
 * An amount or a quantity as a form control, with the currency before it and the unit after it. The value is a number
 * or null. The field accepts "1.234,50" as well as "1,234.50", and rewrites the number in the app's own format on blur.
 * If the text could mean two different numbers, the field shows at once which one it took. With `pickCurrency` or
 * `pickUnit`, a tap on the currency or unit lets the user choose another one.
 */
@Component({
  selector: 'app-amount-field',
  imports: [IonIcon, NotTranslatePipe],
  host: { class: 'row grow' },
  hostDirectives: [TypedOverDirective],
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
    .typed {
      position: relative;
      display: flex;
      min-width: 0;
    }
    .read {
      position: absolute;
      bottom: 2px;
      inset-inline-start: 0;
      font: 500 12px/14px var(--zg-font);
      white-space: nowrap;
      pointer-events: none;
    }
    .bad {
      color: var(--zg-bad);
    }
  `,
  template: `
    @if (pickCurrency()) {
      <button type="button" class="pre" [disabled]="isDisabled()" (click)="pickCurrency()?.()">
        {{ currency() || ('Choose' | notTranslate) }} <ion-icon name="chevron-down-outline" class="s" aria-hidden="true" />
      </button>
    } @else if (currency()) {
      <span class="dim">{{ currency() }}</span>
    }
    <span class="grow typed">
      <input
        #input
        type="text"
        inputmode="decimal"
        autocomplete="off"
        [value]="text()"
        [placeholder]="placeholder()"
        [disabled]="isDisabled()"
        (input)="onInput(input, $event)"
        (blur)="onBlur()"
      />
      <span class="dim read" aria-live="polite">{{ isAmbiguous() ? '= ' + unambiguousDigits(digits(), currency()) : '' }}</span>
    </span>
    @if (pickUnit()) {
      <button type="button" class="pre" [class.bad]="isUnitMissing()" [disabled]="isDisabled()" (click)="pickUnit()?.()">
        {{ unit() ? (isPerUnit() ? '/' : '') + unit() : ('unit' | notTranslate) }}
        <ion-icon name="chevron-down-outline" class="s" aria-hidden="true" />
      </button>
    } @else if (unit()) {
      <span class="dim">{{ (isPerUnit() ? '/' : '') + unit() }}</span>
    }
  `,
})
export class AmountFieldComponent extends ValueControl<number | null> {
  readonly currency = input<string | null>();
  readonly unit = input<string | null>();
  readonly isPerUnit = input(false, { transform: booleanAttribute });
  readonly isUnitMissing = input(false);
  readonly placeholder = input('');
  readonly pickCurrency = input<() => unknown>();
  readonly pickUnit = input<() => unknown>();

  readonly unambiguousDigits = unambiguousDigits;
  readonly text = signal('');
  /** The number in plain digits, with as many decimals as were typed. */
  readonly digits = signal('');
  /** The text would mean another number in another country's format, so the field shows how it was read. */
  readonly isAmbiguous = signal(false);
  /** The app wrote the current text, with commas between groups and a point before decimals; the user hasn't edited it yet. */
  private isFormatted = false;
  private readonly typedOver = inject(TypedOverDirective);

  onBlur(): void {
    this.formatText(this.isAmbiguous());
    this.touched();
  }

  /** Drops characters that can't belong to a number, keeps the rest as typed, and parses the whole text again. */
  onInput(input: HTMLInputElement, event: Event): void {
    const { value } = input;
    const caret = input.selectionEnd ?? value.length;
    let beforeCaret = value.slice(0, caret);
    let afterCaret = value.slice(caret);
    const start = this.isFormatted ? insertionStart(event as InputEvent, beforeCaret, this.text()) : null;
    if (start !== null) {
      // The user edits text in the app's format. It is converted to the phone's format, so that the whole text has a single one.
      beforeCaret = toPhoneFormat(beforeCaret.slice(0, start)) + beforeCaret.slice(start);
      afterCaret = toPhoneFormat(afterCaret);
    }
    this.isFormatted = false;
    this.text.set(numberPart(beforeCaret + afterCaret));
    const text = this.text();
    if (value !== text) {
      input.value = text;
      const place = Math.max(0, text.length - afterCaret.length);
      input.setSelectionRange(place, place);
    }
    const [digits = '', otherReading] = this.read(text);
    this.digits.set(digits);
    this.isAmbiguous.set(!!otherReading);
    this.changed(digits ? Number(digits) : null);
  }

  /**
   * The numbers that the text can mean, the likeliest first. In a currency without smaller coins that is the whole
   * number: "1.234" yen is 1234, not 1.234.
   */
  private read(text: string): string[] {
    const all = possibleNumbers(text);
    const currency = this.currency();
    if (!currency || this.isPerUnit() || minorDigits(currency)) return all;
    return [...all].sort((one, other) => Number(one.includes('.')) - Number(other.includes('.')));
  }

  /** Sums show both digits of their cents: "12.5" dollars become "12.50". Prices per unit and quantities stay as typed. */
  private get lacksSecondDecimal(): boolean {
    const isSum = !!this.currency() && !this.isPerUnit() && !this.unit() && !this.pickUnit();
    return isSum && minorDigits(this.currency()!) === 2 && /\.\d$/.test(this.digits());
  }

  writeValue(value: number | string | null): void {
    this.typedOver.isTyped = false;
    this.digits.set(typeof value === 'number' ? plainNumber(value) : readNumber(value ?? '', '.'));
    this.formatText(false);
  }
  private formatText(wasAmbiguous: boolean): void {
    this.text.set(grouped(this.lacksSecondDecimal ? `${this.digits()}0` : this.digits(), this.currency()));
    this.isFormatted = true;
    // Where decimals have a comma, the app's own format could be misread, too.
    this.isAmbiguous.set((wasAmbiguous || decimalSign() === ',') && possibleNumbers(this.text(), '.').length > 1);
  }
}

const toPhoneFormat = (text: string): string => text.replace(/,/g, '').replace('.', decimalSign());

/** Where the newly inserted text begins, before the caret. Null if the browser doesn't say, as when the whole text was replaced. */
function insertionStart({ inputType, data }: InputEvent, beforeCaret: string, previousText: string): number | null {
  if (inputType?.startsWith('delete')) return beforeCaret.length;
  if (data == null) return null;
  let start = Math.max(0, beforeCaret.length - data.length);
  // Some keyboards send the whole word with each letter.
  if (inputType === 'insertCompositionText') while (start < beforeCaret.length && beforeCaret[start] === previousText[start]) start++;
  return start;
}
