import { booleanAttribute, Component, EventEmitter, forwardRef, Input, Output } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from '@app/core/icons';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import chevronDownOutline from '@icons/chevron-down-outline.svg';
import { ValueControl } from './value-control';

/**
 * An amount or a quantity, as the control of an `app-field`: the currency before it, the unit after it. Its value is a
 * number, or null. Where the page listens to `pickCurrency` or `pickUnit`, a tap on it asks for another one.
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
      [disabled]="isDisabled"
      (input)="type(input)"
      (blur)="touched()"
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
  @Output() readonly pickCurrency = new EventEmitter<void>();
  @Output() readonly pickUnit = new EventEmitter<void>();

  text = '';

  constructor() {
    super();
    addIcons({ chevronDownOutline });
  }

  /** Whatever isn't part of a number goes at once, so the user sees what will be sent. */
  type(input: HTMLInputElement): void {
    const [whole, ...rest] = input.value.replace(/[^\d.]/g, '').split('.');
    this.text = rest.length ? `${whole}.${rest.join('')}` : whole;
    if (input.value !== this.text) input.value = this.text;
    this.changed(/\d/.test(this.text) ? Number(this.text) : null);
  }

  writeValue(value: number | string | null): void {
    this.text = String(value ?? '');
  }
}
