import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormsModule } from '@angular/forms';
import { map, tap } from 'rxjs';
import { Dialog } from '@app/core/dialog';
import { storage } from '@app/core/storage';
import { priceIn, totalOf } from '@app/core/units';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { Currency, Unit } from '@app/records/lists';
import type { ItemRecord } from '@app/records/market';
import type { OrderLine } from '@app/records/orders';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { MoneyComponent } from '@app/ui/money.component';
import { SelectComponent } from '@app/ui/select.component';

/** The maximum number of characters in a quantity or a price. */
const MAX_LENGTH = 8;

/** Asks for the quantity and the price of a product. Closes with the order line, or with nothing. */
@Component({
  selector: 'app-oms-order-create-product-info-dialog',
  imports: [
    AmountFieldComponent,
    DialogComponent,
    FieldComponent,
    FORM_DIRECTIVES,
    FormsModule,
    MoneyComponent,
    PipeModule,
    SelectComponent,
  ],
  styles:
    'app-field, .total { color: var(--zg-ink); } .total { display: flex; flex-wrap: wrap; justify-content: space-between; gap: 4px 12px; font-weight: 700; }',
  template: `
    <app-dialog [title]="data.item_name">
      <app-field [label]="'unit' | notTranslate" [isInvalid]="invalidField() === 'unit'">
        <app-select [list]="unitsList" [name]="nameOf" [formControl]="unitId" />
      </app-field>
      <app-field [label]="'price' | notTranslate" [isInvalid]="invalidField() === 'rate'" [error]="lengthError('rate')">
        <app-amount-field [currency]="currency" [unit]="selectedUnit()?.unit_code" isPerUnit [(ngModel)]="rate" (keyup)="rateKeyUp()" />
      </app-field>
      <app-field [label]="'quantity' | notTranslate" [isInvalid]="invalidField() === 'quantity'" [error]="lengthError('quantity')">
        <app-amount-field [(ngModel)]="quanity" (keyup)="quantityKeyUp()" />
      </app-field>
      <p class="total">{{ 'total' | notTranslate }} <app-money [amount]="amount" [currency]="currency" /></p>
      <button class="btn line" type="button" data-way-out (click)="popupClose()">{{ 'cancel' | notTranslate }}</button>
      <button class="btn" type="button" (click)="confirmClose()">{{ (isInOrder ? 'change' : 'add') | notTranslate }}</button>
    </app-dialog>
  `,
})
export class OmsOrderCreateProductInfoDialogComponent {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly dialog = new Dialog<{ data: ItemRecord; quantity?: number; currencyConvertList?: Pick<Currency, 'currency_code'> }>();
  private readonly injected = this.dialog.data;

  readonly data = this.injected.data;
  /** The product is already in the order. */
  readonly isInOrder = this.injected.quantity !== undefined;
  readonly currency = this.injected.currencyConvertList?.currency_code || storage.record('defaultCurrency')?.currency_code;
  readonly unitsList = new WholeList<Unit>(() =>
    this.web.getUnit({ search: '', skip: 0, limit: 50, type: 'drop-down' }).pipe(
      map(({ data }) => data),
      tap(units => this.unitChange(this.data.item_sales_info?.unit?.unit_code, units)),
    ),
  );
  readonly nameOf = (unit: Unit) => translate(unit.unit_description) || unit.unit_code;
  readonly unitId = new FormControl('');
  /** The product's own unit is known before the list of units has loaded. */
  readonly selectedUnit = signal<Unit | undefined>(this.data.item_sales_info?.unit);
  readonly quanity = signal<number | null>(this.injected.quantity ?? 1);
  readonly rate = signal<number | null>(this.data.item_sales_info?.selling_price || null);
  /** The price that was last filled in automatically. If the field differs, the user has typed a price. */
  private filledInRate = this.rate();
  /** The field with the last validation error, until the user changes something. */
  readonly invalidField = signal<'unit' | 'rate' | 'quantity' | undefined>(undefined);

  constructor() {
    this.unitId.valueChanges.pipe(takeUntilDestroyed()).subscribe(id => this.choose(id));
  }

  get amount(): number {
    return totalOf({ quantity: this.quanity(), price: this.rate(), currency: this.currency }) ?? 0;
  }
  unitChange(code: string | undefined, units: readonly Unit[] = this.unitsList.rows()): void {
    this.selectedUnit.set(code ? units.find(unit => unit.unit_code === code) : undefined);
    this.unitId.setValue(this.selectedUnit()?._id ?? '', { emitEvent: false });
  }
  private choose(id: string | null): void {
    this.unitChange(this.unitsList.rows().find(unit => unit._id === id)?.unit_code);
    const { selling_price: price, unit } = this.data.item_sales_info ?? {};
    // Converts the filled-in price to the new unit. A price that the user has typed is already meant for that unit.
    if (price && unit?.unit_code && this.rate() === this.filledInRate) {
      this.filledInRate = priceIn(price, unit.unit_code, this.selectedUnit()?.unit_code) ?? null;
      this.rate.set(this.filledInRate);
    }
    this.invalidField.set(undefined);
  }
  quantityKeyUp(): void {
    this.invalidField.set(undefined);
  }
  rateKeyUp(): void {
    this.invalidField.set(undefined);
  }
  private get quantityValueLength(): number {
    return numberText(this.quanity()).length;
  }
  private get rateValueLength(): number {
    return numberText(this.rate()).length;
  }
  /** The error for a number with too many characters, because the toast only calls it invalid. */
  lengthError(field: 'rate' | 'quantity'): string | null {
    const length = field === 'rate' ? this.rateValueLength : this.quantityValueLength;
    return this.invalidField() === field && length > MAX_LENGTH ? translate('number-too-long', { count: MAX_LENGTH }) : null;
  }

  confirmClose(): void {
    const { data } = this;
    const [unit, rate, quantity] = [this.selectedUnit(), this.rate(), this.quanity()];
    if (!unit?.unit_code) return this.showError('unit', 'Kindly select unit');
    if (!rate || rate < 0) return this.showError('rate', 'Enter valid rate per unit');
    if (!quantity || quantity < 0 || this.quantityValueLength > MAX_LENGTH) return this.showError('quantity', 'Enter valid quantity');
    if (this.rateValueLength > MAX_LENGTH) return this.showError('rate', 'Enter valid rate');
    this.dialog.close({
      itemSourceId: data._id,
      itemSourceType: 'Product',
      itemName: data.item_name,
      itemDescription: data.item_long_description,
      quantity,
      unitName: unit.unit_description ?? unit.unit_code,
      unitCode: unit.unit_code,
      rate,
      amount: this.amount,
      amountWithTax: 0,
    } satisfies OrderLine);
  }
  popupClose(): void {
    this.dialog.close();
  }
  private showError(field: 'unit' | 'rate' | 'quantity', text: string): void {
    this.invalidField.set(field);
    void this.util.presentToast(translate(text));
  }
}

/** Avoids exponents such as "1e-7" in small and large numbers. */
const numberText = (value: number | null): string =>
  value === null ? '' : value.toLocaleString('en', { useGrouping: false, maximumFractionDigits: 20 });
