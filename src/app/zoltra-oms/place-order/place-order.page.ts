import { Component, computed, inject, input, type OnDestroy, type OnInit, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { type FormControl, type FormGroup, Validators } from '@angular/forms';
import { catchError, forkJoin, map, type Observable, of, switchMap, timer } from 'rxjs';
import { localDay, storedDay, fullDay } from '@app/core/dates';
import { Draft } from '@app/core/draft';
import { LatestRequest } from '@app/core/latest-request';
import { plainTextOf } from '@app/core/rich-text';
import { sumsOf, sumText, roundAmount } from '@app/core/money';
import { aboveZero, notBlank } from '@app/core/not-blank';
import { orElse } from '@app/core/pending-request';
import { type ArrivalCheck, SentOnce } from '@app/core/sent-once';
import { PageExit } from '@app/core/page-exit';
import { WholeList } from '@app/core/whole-list';
import { totalOf } from '@app/core/units';
import { translate } from '@app/core/words';
import type { Choice, Port, Unit } from '@app/records/lists';
import type { SalesDocumentRecord, SalesLine } from '@app/records/market';
import type { FollowingOrderBody, OmsOrderRecord, PlacedOrder } from '@app/records/orders';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { Rates } from '@app/services/rates.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { FormModule } from '@app/ui/form.module';
import { MoneyComponent } from '@app/ui/money.component';
import { OwnCurrencyComponent } from '@app/ui/own-currency.component';
import type { PhoneValue } from '@app/ui/phone-numbers';
import { SwitchComponent } from '@app/ui/switch.component';
import { TileComponent } from '@app/ui/tile.component';
import { MAX_TEXT_LENGTH, TradeForm } from '../../vemo/requirements/trade-form';
import { OrderGuarantee } from '../oms-order-create/order-guarantee';
import { hasTotal, latestOrders } from '../placed-orders';
import { shortFormValues, type QuotedOrder, orderBody, toPlacedOrder } from './order-body';
import { partiesOf, type Party, phoneOf, portsOf } from './parties';

type LineForm = FormGroup<Record<'quantity' | 'rate', FormControl<number | null>>>;

type Order = ReturnType<typeof orderBody>;

const DAY = 864e5;

/**
 * The short form for an order that follows from a proposal or a quotation. Closes with true once the order is placed. If the
 * buyer wants it guaranteed, closes with the values of this form instead: the long form then requires a payment due date,
 * and the consent to the lender's loan.
 */
@Component({
  selector: 'app-place-order',
  imports: [BaseModule, FormModule, MoneyComponent, OwnCurrencyComponent, SwitchComponent, TileComponent],
  templateUrl: './place-order.page.html',
  styleUrl: './place-order.page.scss',
})
export class PlaceOrderPage extends TradeForm implements OnInit, OnDestroy {
  private readonly orders = inject(OrdersService);

  readonly propose_id = input('');
  /** How the requirement is labelled. */
  readonly type = input('');
  /** Currently unused. */
  readonly requirement_id = input<string>();
  readonly inco_term = input<Choice>();
  readonly unit = input<Unit>();

  readonly name = 'Order Form Page';
  get heading(): string {
    return 'place-the-order';
  }
  readonly form = this.fb.group({
    lines: this.fb.array<LineForm>([]),
    importer_ie_number: [''],
    importer_phone_number: [null as PhoneValue | null, Validators.required],
    sales_expected_ship_date: [null as string | null, Validators.required],
    terms_and_cond: ['', [notBlank, Validators.maxLength(MAX_TEXT_LENGTH)]],
    inco_term: ['', Validators.required],
    service_port: [null as Port | null],
    destination_port: [null as Port | null],
    service: [''],
    isGuaranteed: [false],
    payment_due_date: [null as string | null],
  });
  readonly guarantee = new OrderGuarantee(() => 'buy');
  private readonly rates = toSignal(orElse(inject(Rates).today, []), { initialValue: [] });
  readonly dueMinDate = new Date(Date.now() + DAY);
  readonly exit = new PageExit();

  readonly quote = signal<SalesDocumentRecord | undefined>(undefined);
  readonly items = signal<SalesLine[]>([]);
  readonly importer = signal<Party>({});
  readonly exporter = signal<Party>({});
  readonly sub_total = computed(() => sumsOf(this.items().map(({ amount }) => ({ amount, currency: this.currency })))[0]?.amount ?? 0);
  readonly error = signal<unknown>(undefined);
  private readonly loading = new LatestRequest();
  /** The user has restarted the form, so the next order is a new one and not a correction of the last. */
  private hasRestarted = false;

  /** The first entry is "none", so that the user can undo a choice. */
  readonly servicesList = new WholeList(() =>
    this.orders.getservicesList('service-request').pipe(map(services => [{ _id: '', name: 'no-trade-service' }, ...services])),
  );
  readonly serviceName = ({ name, navigation }: { name: string; navigation?: string }) => navigation || name;

  ngOnInit(): void {
    this.guarantee.load();
    this.begin();
  }
  private begin(): void {
    const inco_term = this.inco_term();
    this.form.controls.inco_term.setValue(inco_term?._id ?? '');
    // If the quote has no incoterm, the buyer chooses one.
    if (!inco_term) this.incotermList.restart();
    this.getInquiry();
  }
  restart(): void {
    this.discardDraft();
    this.hasRestarted = true;
    this.quote.set(undefined);
    this.form.controls.lines.clear();
    this.begin();
  }
  override ngOnDestroy(): void {
    super.ngOnDestroy();
    this.guarantee.leave();
  }

  /** Loads the quote. */
  getInquiry(): void {
    this.error.set(undefined);
    this.loading.stop();
    // Waits for the guarantee, because its switch would move the fields if it appeared while the user is tapping.
    const all = forkJoin([this.requirements.getInquiry(this.propose_id(), this.type()), orElse(this.guarantee.settled, undefined)]);
    this.loading.latest = all.subscribe({
      next: ([quote]) => this.fill(quote),
      error: (error: unknown) => this.error.set(error),
    });
  }
  private fill(quote: SalesDocumentRecord): void {
    this.quote.set(quote);
    const { importer, exporter } = partiesOf(quote);
    this.importer.set(importer);
    this.exporter.set(exporter);
    const { from = null, to = null } = portsOf(quote);
    this.form.patchValue({
      service_port: from,
      destination_port: to,
      // The user doesn't have to type again what both sides have agreed on.
      terms_and_cond: plainTextOf(quote.terms_and_cond).trim(),
      importer_ie_number: importer.business?.org_detail?.ie_number ?? '',
      importer_phone_number: phoneOf(importer),
    });
    const currency = this.currency;
    // Calculates the amounts again, because the quote may leave them out or calculate them differently.
    const items = (quote.items ?? []).map(item => ({ ...item, amount: totalOf({ quantity: item.quantity, price: item.rate, currency }) }));
    this.items.set(items);
    const rules = [Validators.required, aboveZero];
    for (const { quantity, rate } of items) {
      const line = { quantity: [quantity as number | null, rules], rate: [(rate ?? null) as number | null, rules] };
      this.form.controls.lines.push(this.fb.group(line) as LineForm, { emitEvent: false });
    }
    this.form.controls.lines.controls.forEach((line, i) => line.valueChanges.subscribe(() => this.calculation(i)));
    this.restore(new Draft('PlaceOrderPage', this.propose_id()));
  }

  get subtitle(): string {
    const { org_detail, organization_name } = this.exporter().business ?? {};
    const name = org_detail?.business_name ?? organization_name;
    return name ? translate('You buy from {name}', { name }) : '';
  }

  // Goods

  get currency(): string | undefined {
    return this.quote()?.currency?.currency_code;
  }
  unitOf({ unit_id = this.unit() }: SalesLine): Unit | undefined {
    return unit_id;
  }
  /** Updates the amount of a line. */
  calculation(i: number): void {
    const { quantity, rate } = this.form.controls.lines.at(i).getRawValue();
    const amount = roundAmount((quantity ?? 0) * (rate ?? 0), this.currency);
    const changed = { quantity: quantity ?? 0, rate: rate ?? 0, amount };
    this.items.update(items => items.map((line, at) => (at === i ? { ...line, ...changed } : line)));
  }

  /** The agreed day of arrival, unless it has passed. */
  private get arrival(): string | undefined {
    const day = this.quote()?.delivery_date;
    return day && storedDay(day) >= localDay() ? day : undefined;
  }
  get agreedArrival(): string | null {
    return this.arrival ? translate('agreed-arrival', { date: fullDay(this.arrival) }) : null;
  }
  /** Only a warning, because under some terms the agreed day is when the goods are ready, and they leave later. */
  get shipDateWarning(): string | null {
    const day = this.form.getRawValue().sales_expected_ship_date;
    return day && this.arrival && storedDay(day) > storedDay(this.arrival) ? translate('ships-after-arrival') : null;
  }

  /** The total is more than the lender would pay. */
  get isAboveLimit(): boolean {
    const factor = this.rates().find(({ currency_code }) => currency_code === this.currency)?.conversion_factor;
    return !this.guarantee.covers(factor && factor * this.sub_total());
  }

  /** The label of the button: the action with the amount, or "Next" if the order is to be guaranteed. */
  get submitText(): string {
    if (this.form.getRawValue().isGuaranteed) return translate('next');
    const sum = { amount: this.sub_total(), currency: this.currency ?? '' };
    return sum.amount ? translate('place-the-order-for', { amount: sumText(sum) }) : translate('place-the-order');
  }

  // Choices

  /** Lets the user choose a port. */
  async showCountry(heading: string, type: 'source' | 'destination'): Promise<void> {
    const port = await this.overlays.modal<Port>('PortListPage', { heading, modeOfShip: this.quote()?.mode_of_shipment?.category_name });
    if (port) this.setPicked(this.form.controls[type === 'source' ? 'service_port' : 'destination_port'], port);
  }
  /** Leaves the form for the page about trade services. */
  async serviceForm(): Promise<void> {
    await this.exit.leave();
    void this.nav.navigateForward(`/${routingURL.ServicesFormPage}`);
  }

  // Sending

  /** Places the order. */
  async createRequirement(): Promise<void> {
    const quote = this.quote();
    if (this.saving.isBusy() || !quote) return;
    if (this.form.invalid || !this.items().length) return this.showValidationError('Kindly fill all mandatory fields');
    if (this.form.getRawValue().isGuaranteed) return this.continueInLongForm(quote);
    const order = orderBody(this.form.getRawValue(), this.quotedOrder(quote));
    const sent = await this.send(this.sendOnce(order));
    if (!sent?.answer) return;
    this.orderSuccess(sent.answer.order);
    if (!sent.isFormClosed) void this.exit.leave(true);
    this.getEvent();
  }
  /** If an earlier order was placed but its response was lost, it isn't placed again, unless the user wants a second one. */
  private async sendOnce(order: Order): Promise<{ order: PlacedOrder } | undefined> {
    const lostOrderCheck: ArrivalCheck<Order, OmsOrderRecord, 'ref_org_id' | 'grand_total' | 'currency_code'> = {
      latest: () => latestOrders(this.orders),
      storedMembers: ['ref_org_id', 'grand_total', 'currency_code'],
      isSame: (placed, { ref_org_id, grand_total, currency_code }) =>
        placed.vendorOrganizationId === ref_org_id && hasTotal(placed, grand_total, currency_code),
    };
    const once = new SentOnce(this.name, this.propose_id(), lostOrderCheck, this.waiting);
    // The form fields of the trade service load first. If that fails, the order is sent without them.
    const post = () =>
      forkJoin([this.service(order), timer(1000)]).pipe(
        switchMap(([service]) => this.orders.createOrder({ ...order, service, sales_date: new Date().toISOString() })),
      );
    const sent = await once.send(order, post);
    const found = sent?.found && { order: toPlacedOrder(sent.found) };
    if (!sent?.isOther) return sent?.answer ?? found;
    const question = { title: translate('sent-before'), text: translate('sent-before-text') };
    const isWanted =
      this.hasRestarted || (await this.overlays.ask({ ...question, yes: translate('send-this-too'), no: translate('leave-it-at-that') }));
    return isWanted ? (await once.send(order, post))?.answer : found;
  }
  private async continueInLongForm(proposal: SalesDocumentRecord): Promise<void> {
    const typed = this.form.getRawValue();
    const service = await this.saving.send(() => this.waiting.send(this.service(typed)).catch(() => []));
    // The user may have closed the form in the meantime.
    if (!this.exit.isModal) return;
    await this.exit.leave(shortFormValues(typed, this.quotedOrder(proposal), service));
  }
  private quotedOrder(quote: SalesDocumentRecord): QuotedOrder {
    return {
      quotation_id: this.propose_id(),
      quote,
      importer: this.importer(),
      exporter: this.exporter(),
      items: this.items().map(line => ({ ...line, unit_id: this.unitOf(line) })),
      sub_total: this.sub_total(),
    };
  }
  /** The chosen trade service, in the format of the request. */
  private service({ service }: { service: string }): Observable<FollowingOrderBody['service']> {
    if (!service) return of([]);
    return this.orders.getfieldConfiguration(service).pipe(
      map(([first]) => [{ dynamic_form_fields_id: first?._id, field_config: [] as [] }]),
      catchError(() => of([])),
    );
  }
  private orderSuccess(detail: PlacedOrder): void {
    void this.overlays.modal('OrderSuccessfullyPage', { detail });
  }
  /** Reports the order to analytics. */
  private getEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.Services_form_submission, { sourcePage: this.name });
  }
}
