import { booleanAttribute, Component, forwardRef, inject, input, signal } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonIcon } from '@app/core/icons';
import { clearly, grouped, minorDigits } from '@app/core/money';
import { decimalSign, numberPart, plainNumber, readings, readNumber } from '@app/core/numbers';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { TypedOverDirective } from './typed-over.directive';
import { ValueControl } from './value-control';

/**
 * An amount or a quantity, as the control of an `app-field`: the currency before it, the unit after it. Its value is a
 * number, or null. It takes what people in all countries type or paste, and shows how it was read as soon as they leave it,
 * in the way in which the whole app writes numbers; what can be read in two ways it says clearly at once. With `pickCurrency` or `pickUnit` a tap on it asks
 * for another one.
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
        (input)="type(input, $event)"
        (blur)="leave()"
      />
      <span class="dim read" aria-live="polite">{{ isDoubtful() ? '= ' + clearly(digits(), currency()) : '' }}</span>
    </span>
    @if (pickUnit()) {
      <button type="button" class="pre" [class.bad]="isUnitMissing()" [disabled]="isDisabled()" (click)="pickUnit()?.()">
        {{ unit() ? (per() ? '/' : '') + unit() : ('unit' | notTranslate) }}
        <ion-icon name="chevron-down-outline" class="s" aria-hidden="true" />
      </button>
    } @else if (unit()) {
      <span class="dim">{{ (per() ? '/' : '') + unit() }}</span>
    }
  `,
})
export class AmountFieldComponent extends ValueControl<number | null> {
  readonly currency = input<string | null>();
  readonly unit = input<string | null>();
  /** The amount is a price for one unit. */
  readonly per = input(false, { transform: booleanAttribute });
  readonly isUnitMissing = input(false);
  readonly placeholder = input('');
  readonly pickCurrency = input<() => unknown>();
  readonly pickUnit = input<() => unknown>();

  readonly clearly = clearly;
  readonly text = signal('');
  /** The number in plain digits, as many as were typed. */
  readonly digits = signal('');
  /** What stands in the field would be another number elsewhere. */
  readonly isDoubtful = signal(false);
  /** The app has written what stands in the field, with commas between groups and a point before decimals. */
  private isOwnText = false;
  private readonly typedOver = inject(TypedOverDirective);

  leave(): void {
    this.show(this.isDoubtful());
    this.touched();
  }

  /** Whatever isn't part of a number goes at once; everything else stays as it was typed, and all of it together is read. */
  type(input: HTMLInputElement, event: Event): void {
    const { value } = input;
    const caret = input.selectionEnd ?? value.length;
    const start = this.isOwnText ? startOfNew(event as InputEvent, value.slice(0, caret), this.text()) : 0;
    let [before, behind] = [value.slice(0, caret), value.slice(caret)];
    if (this.isOwnText && start !== null) {
      // What the app wrote there before turns into what this phone writes, so that one way of writing holds for the whole text.
      before = asOnPhone(before.slice(0, start)) + before.slice(start);
      behind = asOnPhone(behind);
    }
    this.isOwnText = false;
    this.text.set(numberPart(before + behind));
    const text = this.text();
    if (value !== text) {
      input.value = text;
      const place = Math.max(0, text.length - behind.length);
      input.setSelectionRange(place, place);
    }
    const [digits = '', other] = this.read(text);
    this.digits.set(digits);
    this.isDoubtful.set(!!other);
    this.changed(digits ? Number(digits) : null);
  }

  /** A sum of money is whole where its currency has no smaller coins: "1.234" yen can't be one yen and a bit. */
  private read(text: string): string[] {
    const all = readings(text);
    const currency = this.currency();
    if (!currency || this.per() || minorDigits(currency)) return all;
    return [...all].sort((one, other) => Number(one.includes('.')) - Number(other.includes('.')));
  }

  /** Cents come in pairs: "12.5" dollars are "12.50", while prices per unit and quantities stay as they were typed. */
  private get lacksDigit(): boolean {
    const isSum = !!this.currency() && !this.per() && !this.unit() && !this.pickUnit();
    return isSum && minorDigits(this.currency()!) === 2 && /\.\d$/.test(this.digits());
  }

  writeValue(value: number | string | null): void {
    this.typedOver.isTyped = false;
    this.digits.set(typeof value === 'number' ? plainNumber(value) : readNumber(value ?? '', '.'));
    this.show(false);
  }
  private show(wasDoubtful: boolean): void {
    this.text.set(grouped(this.lacksDigit ? `${this.digits()}0` : this.digits(), this.currency()));
    this.isOwnText = true;
    this.isDoubtful.set((wasDoubtful || decimalSign() === ',') && readings(this.text(), '.').length > 1);
  }
}

const asOnPhone = (text: string): string => text.replace(/,/g, '').replace('.', decimalSign());

/** Where in the text up to the caret begins what has just come in. Nobody knows when a whole new text was put there. */
function startOfNew({ inputType, data }: InputEvent, text: string, old: string): number | null {
  if (inputType?.startsWith('delete')) return text.length;
  if (data == null) return null;
  let start = Math.max(0, text.length - data.length);
  // Some keyboards send the whole word with each letter.
  if (inputType === 'insertCompositionText') while (start < text.length && text[start] === old[start]) start++;
  return start;
}
