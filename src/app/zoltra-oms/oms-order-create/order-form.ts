import { inject, signal } from '@angular/core';
import { FormBuilder, Validators } from '@angular/forms';
import { merge, type Observable } from 'rxjs';
import { PortsByMode } from '@app/common/ports-by-mode';
import { EMAIL } from '@app/core/email';
import { fillIn, fillInPicked } from '@app/core/fill-in';
import { notBlank } from '@app/core/not-blank';
import type { City, Country, Port, State } from '@app/records/lists';
import type { BuyerExtras, OmsOrderDetail, OrderLine } from '@app/records/orders';
import type { PhoneValue } from '@app/ui/phone-numbers';
import { type ShortFormValues, isPriced, linesOf, orderTotal, type PricedLine, reusableTerms } from './order-body';

const emptyList = <T>(): T[] => [];

/** The values of the form, from a draft or from an earlier order. */
export interface OrderFormSnapshot {
  /** The values of each step. */
  forms: unknown[];
  /** The countries of loading and arrival. */
  places: [Country?, Country?];
  extras?: BuyerExtras;
  isCurrencyAgreed?: boolean;
}

/** The form for a new order, with the rules between its fields. Its steps are the other business, the order and the shipping. */
export class OrderForm {
  private readonly fb = inject(FormBuilder);

  /** The other business. These fields aren't validated while they are disabled. */
  readonly importer_or_exporter_details = this.fb.group({
    isReadOnly: [false],
    business_email: ['', [Validators.required, Validators.email, Validators.pattern(EMAIL)]],
    company_name: ['', notBlank],
    phone_number: [null as PhoneValue | null, Validators.required],
    address_line_one: [''],
    address_line_two: [''],
    country: [null as Country | null, Validators.required],
    state: [null as State | null],
    city: [null as City | null],
    zip_code: [''],
  });
  readonly order_details = this.fb.group({
    order_type: ['', Validators.required],
    product: [emptyList<PricedLine>(), [Validators.required, Validators.minLength(1)]],
    currency: ['', Validators.required],
    quality_description: ['', notBlank],
    order_amount: [null as number | null, [Validators.required, Validators.min(0.01)]],
    payment_terms: ['', notBlank],
    payment_due_date: [null as string | null],
  });
  readonly shipping_details = this.fb.group({
    mode_of_shipment: ['', Validators.required],
    port_of_arrival: [emptyList<Port>(), Validators.required],
    // The port of loading, despite its name.
    port_of_destination: [emptyList<Port>(), Validators.required],
    // Only orders that were started in the short form have this date.
    expected_ship_date: [null as string | null],
    expected_date_of_arrival: [null as string | null, Validators.required],
    incoterms: ['', Validators.required],
    requiredDocuments: [emptyList<string>(), Validators.required],
    other_description: [''],
  });
  /** The currency is settled, so that adding a product doesn't change it to the product's own. */
  isCurrencyAgreed = false;
  /** The form was restored from a draft or an earlier order. */
  readonly isRestored = signal(false);
  /** The country of the port of arrival. */
  readonly destination_of_arrival = signal<Country[]>([]);
  /** The country of the port of loading. */
  readonly destination_of_country = signal<Country[]>([]);
  /** What only the short form asks for. */
  extras: BuyerExtras = {};
  private lastOrder?: OmsOrderDetail;

  readonly steps = [this.importer_or_exporter_details, this.order_details, this.shipping_details];
  readonly changes = merge(...this.steps.map(step => step.valueChanges as Observable<unknown>));
  readonly ports = new PortsByMode([this.shipping_details.controls.port_of_destination, this.shipping_details.controls.port_of_arrival]);

  constructor() {
    const { currency } = this.order_details.controls;
    currency.valueChanges.subscribe(() => {
      this.isCurrencyAgreed ||= currency.dirty;
      this.updateTotal();
    });
  }

  get isTouched(): boolean {
    return this.steps.some(step => step.dirty);
  }
  /** Fills in the terms of the last order, except where the user has already changed a field. */
  applyLastOrder(last: OmsOrderDetail): void {
    this.lastOrder = last;
    this.copyQuality();
    const { terms, shipping, from, to } = reusableTerms(last);
    // The goods that are already in the form have prices in its currency, so the currency stays.
    fillIn(this.order_details, { ...terms, currency: this.lines.length ? undefined : terms.currency });
    fillIn(this.shipping_details, shipping);
    this.destination_of_country.set(from);
    this.destination_of_arrival.set(to);
  }
  /** The same product's line in the last order, if that order was in this currency. */
  lastLine(name: string, currency: string): OrderLine | undefined {
    const isSameCurrency = this.lastOrder?.order_data.currencyCode === currency;
    return isSameCurrency ? this.lastOrder?.itemDocuments?.find(line => line.itemName === name) : undefined;
  }
  /** Copies the quality description of the last order only if the same product is ordered again. */
  private copyQuality(): void {
    const isSameProduct = this.lastOrder?.itemDocuments?.some(before => this.lines.some(line => line.itemName === before.itemName));
    if (isSameProduct) fillIn(this.order_details, { quality_description: this.lastOrder?.order_details?.quality_description });
  }
  /** Takes over the values from the short form. They override all other values in this form. */
  applyShortForm({ proposal, items, incoterms, expected_ship_date, from, to, extras, ...terms }: ShortFormValues): void {
    const currency = proposal.currency?.currency_code ?? this.currency;
    this.isCurrencyAgreed = true;
    fillInPicked(this.order_details, { currency, ...terms });
    this.setLines(linesOf(items, currency));
    const { port_of_destination, port_of_arrival } = this.shipping_details.value;
    // The short form names a port without its country, so the country of the previous port must go.
    if (from?._id !== port_of_destination?.[0]?._id) this.destination_of_country.set([]);
    if (to?._id !== port_of_arrival?.[0]?._id) this.destination_of_arrival.set([]);
    const ports = { port_of_destination: from ? [from] : [], port_of_arrival: to ? [to] : [] };
    fillInPicked(this.shipping_details, { ...ports, incoterms, expected_ship_date });
    this.extras = extras;
  }

  // Goods

  get currency(): string {
    return this.order_details.controls.currency.value ?? '';
  }
  get lines(): PricedLine[] {
    return this.order_details.controls.product.value ?? [];
  }
  isPriced(line: PricedLine): boolean {
    return isPriced(line, this.currency);
  }
  /** Lines without a currency get the currency of the order. */
  setLines(lines: PricedLine[]): void {
    const { currency } = this;
    this.order_details.controls.product.setValue(lines.map(line => ({ currency, ...line })));
    this.copyQuality();
    this.updateTotal();
  }
  private updateTotal(): void {
    this.order_details.controls.order_amount.setValue(orderTotal(this.lines, this.currency));
  }
  /** Adds a line, or replaces the existing line of the same product. */
  putLine(line: PricedLine): void {
    this.order_details.markAsDirty();
    const at = this.lines.findIndex(other => other.itemSourceId === line.itemSourceId);
    this.setLines(at < 0 ? [...this.lines, line] : this.lines.with(at, line));
  }
  removeLine(line: PricedLine): void {
    this.order_details.markAsDirty();
    this.setLines(this.lines.filter(other => other !== line));
  }
  /** A guaranteed order needs a payment due date. */
  updateDueDateRule(isGuaranteed: boolean): void {
    const { payment_due_date } = this.order_details.controls;
    // The date field has validators of its own, for the first and the last day, which must stay.
    if (isGuaranteed) payment_due_date.addValidators(Validators.required);
    else payment_due_date.removeValidators(Validators.required);
    payment_due_date.updateValueAndValidity();
  }
  /** Ports are optional for goods that travel by road or rail. */
  updatePortRule(needsPorts: boolean): void {
    const { port_of_arrival, port_of_destination } = this.shipping_details.controls;
    for (const port of [port_of_arrival, port_of_destination]) {
      port.setValidators(needsPorts ? Validators.required : null);
      port.updateValueAndValidity();
    }
  }

  // Required documents

  get requiredDocs(): string[] {
    return this.shipping_details.value.requiredDocuments ?? [];
  }
  toggleDocument(name: string): void {
    const chosen = this.requiredDocs;
    const requiredDocuments = chosen.includes(name) ? chosen.filter(other => other !== name) : [...chosen, name];
    fillInPicked(this.shipping_details, { requiredDocuments });
    this.shipping_details.controls.requiredDocuments.markAsTouched();
    const { other_description } = this.shipping_details.controls;
    other_description.setValidators(requiredDocuments.includes('Others') ? notBlank : null);
    other_description.updateValueAndValidity();
  }

  get values() {
    return {
      importer_or_exporter_details: this.importer_or_exporter_details.getRawValue(),
      order_details: this.order_details.getRawValue(),
      shipping_details: this.shipping_details.getRawValue(),
      destination_of_country: this.destination_of_country(),
      destination_of_arrival: this.destination_of_arrival(),
      extras: this.extras,
    };
  }

  // The draft

  get snapshot(): OrderFormSnapshot {
    return {
      forms: this.steps.map(step => step.getRawValue() as unknown),
      places: [this.destination_of_country()[0], this.destination_of_arrival()[0]],
      extras: this.extras,
      isCurrencyAgreed: this.isCurrencyAgreed,
    };
  }
  restore({ forms, places: [from, to], extras = {}, isCurrencyAgreed = true }: OrderFormSnapshot): void {
    this.isCurrencyAgreed = isCurrencyAgreed;
    this.steps.forEach((step, i) => step.enabled && step.patchValue(forms[i] ?? {}));
    this.destination_of_country.set(from ? [from] : []);
    this.destination_of_arrival.set(to ? [to] : []);
    this.extras = extras;
    const { payment_due_date } = this.order_details.controls;
    if (Date.parse(payment_due_date.value ?? '') < Date.now()) payment_due_date.setValue(null);
    this.isRestored.set(true);
  }
  clear(): void {
    this.isRestored.set(false);
    this.ports.forget();
    for (const step of this.steps) step.reset();
    this.setLines([]);
    this.shipping_details.patchValue({ port_of_arrival: [], port_of_destination: [] });
    this.destination_of_country.set([]);
    this.destination_of_arrival.set([]);
    this.extras = {};
    for (const step of this.steps) step.markAsPristine();
    this.isCurrencyAgreed = false;
  }
}
