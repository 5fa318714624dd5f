import { inject, signal } from '@angular/core';
import { FormBuilder, Validators } from '@angular/forms';
import { merge, type Observable } from 'rxjs';
import { PortsByMode } from '@app/common/ports-by-mode';
import { EMAIL } from '@app/core/email';
import { fillIn, take } from '@app/core/fill-in';
import { notBlank } from '@app/core/not-blank';
import type { City, Country, Port, State } from '@app/records/lists';
import type { BuyerExtras, OmsOrderDetail, OrderLine } from '@app/records/orders';
import type { PhoneValue } from '@app/ui/phone-numbers';
import { type BegunOrder, isPriced, linesOf, orderTotal, type PricedLine, usualTerms } from './order-body';

const some = <T>(): T[] => [];

/** What is kept of an order that wasn't placed. */
export interface TypedOrder {
  forms: unknown[];
  places: [Country?, Country?];
  extras?: BuyerExtras;
  isCurrencyAgreed?: boolean;
}

/** What is typed of a new order: with whom, what for how much, and on which way, with the rules between the fields. */
export class OrderForm {
  private readonly fb = inject(FormBuilder);

  /** Disabled, unless its user has just entered the other side: what is known of it can't be typed, and needs no check. */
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
    product: [some<PricedLine>(), [Validators.required, Validators.minLength(1)]],
    currency: ['', Validators.required],
    quality_description: ['', notBlank],
    order_amount: [null as number | null, [Validators.required, Validators.min(0.01)]],
    payment_terms: ['', notBlank],
    payment_due_date: [null as string | null],
  });
  readonly shipping_details = this.fb.group({
    mode_of_shipment: ['', Validators.required],
    port_of_arrival: [some<Port>(), Validators.required],
    port_of_destination: [some<Port>(), Validators.required],
    // Only an order that was begun in the short form has one.
    expected_ship_date: [null as string | null],
    expected_date_of_arrival: [null as string | null, Validators.required],
    incoterms: ['', Validators.required],
    requiredDocuments: [some<string>(), Validators.required],
    other_description: [''],
  });
  /** Somebody has settled the currency, so that goods don't bring their own. */
  isCurrencyAgreed = false;
  /** It is as its user left it. */
  readonly isRestored = signal(false);
  readonly destination_of_arrival = signal<Country[]>([]);
  readonly destination_of_country = signal<Country[]>([]);
  extras: BuyerExtras = {};
  private last?: OmsOrderDetail;

  readonly steps = [this.importer_or_exporter_details, this.order_details, this.shipping_details];
  readonly changes = merge(...this.steps.map(step => step.valueChanges as Observable<unknown>));
  readonly ports = new PortsByMode([this.shipping_details.controls.port_of_destination, this.shipping_details.controls.port_of_arrival]);

  constructor() {
    const { currency } = this.order_details.controls;
    currency.valueChanges.subscribe(() => {
      this.isCurrencyAgreed ||= currency.dirty;
      this.count();
    });
  }

  get isTouched(): boolean {
    return this.steps.some(step => step.dirty);
  }
  /** Begins like the last order, but for what its user has said meanwhile. */
  beginLike(last: OmsOrderDetail): void {
    this.last = last;
    this.expectSameQuality();
    const { terms, way, from, to } = usualTerms(last);
    // Goods that stand there already have prices in the currency of the form.
    fillIn(this.order_details, { ...terms, currency: this.lines.length ? undefined : terms.currency });
    fillIn(this.shipping_details, way);
    this.destination_of_country.set(from);
    this.destination_of_arrival.set(to);
  }
  /** What the same goods cost last time, in this currency. */
  lastLine(name: string, currency: string): OrderLine | undefined {
    return this.last?.order_data.currencyCode === currency ? this.last.itemDocuments?.find(line => line.itemName === name) : undefined;
  }
  /** Other goods have another quality. */
  private expectSameQuality(): void {
    const isAgain = this.last?.itemDocuments?.some(before => this.lines.some(line => line.itemName === before.itemName));
    if (isAgain) fillIn(this.order_details, { quality_description: this.last?.order_details?.quality_description });
  }
  /** What was settled in the short form counts, whatever else is there of this order. */
  goOnWith({ proposal, items, incoterms, expected_ship_date, from, to, extras, ...terms }: BegunOrder): void {
    const currency = proposal.currency?.currency_code ?? this.currency;
    this.isCurrencyAgreed = true;
    take(this.order_details, { currency, ...terms });
    this.setLines(linesOf(items, currency));
    const { port_of_destination, port_of_arrival } = this.shipping_details.value;
    // A port that was chosen there comes without its country.
    if (from?._id !== port_of_destination?.[0]?._id) this.destination_of_country.set([]);
    if (to?._id !== port_of_arrival?.[0]?._id) this.destination_of_arrival.set([]);
    const ports = { port_of_destination: from ? [from] : [], port_of_arrival: to ? [to] : [] };
    take(this.shipping_details, { ...ports, incoterms, expected_ship_date });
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
  /** What comes without a currency is meant in that of the order. */
  setLines(lines: PricedLine[]): void {
    const { currency } = this;
    this.order_details.controls.product.setValue(lines.map(line => ({ currency, ...line })));
    this.expectSameQuality();
    this.count();
  }
  private count(): void {
    this.order_details.controls.order_amount.setValue(orderTotal(this.lines, this.currency));
  }
  /** The same goods again take the place of what was said of them before. */
  putLine(line: PricedLine): void {
    this.order_details.markAsDirty();
    const at = this.lines.findIndex(other => other.itemSourceId === line.itemSourceId);
    this.setLines(at < 0 ? [...this.lines, line] : this.lines.with(at, line));
  }
  removeLine(line: PricedLine): void {
    this.order_details.markAsDirty();
    this.setLines(this.lines.filter(other => other !== line));
  }
  /** Who has the order guaranteed has to say when it will be paid. */
  dueDateRule(isGuaranteed: boolean): void {
    const { payment_due_date } = this.order_details.controls;
    // Its field has rules of its own, for the first and the last day.
    if (isGuaranteed) payment_due_date.addValidators(Validators.required);
    else payment_due_date.removeValidators(Validators.required);
    payment_due_date.updateValueAndValidity();
  }
  /** Goods on a road or a rail may do without ports. */
  portRule(needsPorts: boolean): void {
    const { port_of_arrival, port_of_destination } = this.shipping_details.controls;
    for (const port of [port_of_arrival, port_of_destination]) {
      port.setValidators(needsPorts ? Validators.required : null);
      port.updateValueAndValidity();
    }
  }

  // Papers

  get requiredDocs(): string[] {
    return this.shipping_details.value.requiredDocuments ?? [];
  }
  toggleDocument(name: string): void {
    const chosen = this.requiredDocs;
    const requiredDocuments = chosen.includes(name) ? chosen.filter(other => other !== name) : [...chosen, name];
    take(this.shipping_details, { requiredDocuments });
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

  // What outlives the page

  get typed(): TypedOrder {
    return {
      forms: this.steps.map(step => step.getRawValue() as unknown),
      places: [this.destination_of_country()[0], this.destination_of_arrival()[0]],
      extras: this.extras,
      isCurrencyAgreed: this.isCurrencyAgreed,
    };
  }
  restore({ forms, places: [from, to], extras = {}, isCurrencyAgreed = true }: TypedOrder): void {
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
