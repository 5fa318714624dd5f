import { Component, computed, inject, type OnDestroy, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { clockTime, fullDate, shortDay } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { amountText, type Sum, sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { CouponRecord, ServiceQuoteRecord } from '@app/records/services';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import type { BillLine } from '@app/ui/bill.component';
import { containersText, valueText, fieldValue } from '../../service-form/request-facts';
import { billOf, bookedCoupon, bookedLines, type QuoteBill } from '../quote-bill';
import { QuoteNavigation } from '../quote-navigation';
import { requestPage } from '../request-page';
import { quoteStatus, canAccept, requestStatus } from '../request-status';
import { daysText, serviceName } from '../service-texts';
import { QuoteBooking } from './quote-booking';
import { QuoteCoupon } from './quote-coupon';
import { AskedForComponent } from '@app/vemo/service-form/asked-for.component';
import { BaseModule } from '@app/ui/base.module';
import { BillComponent } from '@app/ui/bill.component';
import { HelpComponent } from '@app/ui/help.component';
import { LaneComponent } from '@app/ui/lane.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { UnknownComponent } from '@app/ui/unknown.component';

/** One vendor's quote with its full price, and its booking. */
@Component({
  selector: 'app-my-service-quotation',
  imports: [
    AskedForComponent,
    BaseModule,
    BillComponent,
    HelpComponent,
    LaneComponent,
    MoneyComponent,
    OutcomeComponent,
    RetryComponent,
    StatusComponent,
    UnknownComponent,
  ],
  templateUrl: './my-service-quotation.page.html',
  styleUrl: './my-service-quotation.page.scss',
})
export class MyServiceQuotationPage implements OnDestroy {
  private readonly orders = inject(OrdersService);
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;

  readonly quotation_id = this.query.get('quotation_id') ?? '';
  readonly bid_id = this.query.get('bid_id') ?? '';
  readonly coupon = new QuoteCoupon(this.quotation_id);
  readonly booking = new QuoteBooking(this.quotation_id, this.bid_id, {
    onBooked: () => void this.summaryDetail(),
    onFailure: () => this.quotationDetail.reload(),
  });
  readonly navigation = new QuoteNavigation('My Services Quotation');
  readonly listPage = routingURL.MyServiceListPage;

  /** A quote that its vendor has withdrawn comes without a bid, and counts as missing. */
  readonly quotationDetail = new LoadedRecord(() =>
    this.orders.getQuotationDetail(this.quotation_id).pipe(map(detail => (detail.service_bid.length ? detail : undefined))),
  );
  /** The information to read before a booking. */
  readonly bookingDetails = new LoadedRecord(() => this.voriz.getQuotationBooking().pipe(map(({ data }) => data ?? [])));
  readonly advance = new LoadedRecord(() =>
    this.orders.getAdvanceAmount('default-booking-advance').pipe(
      map(({ value }) => numberOf(value)),
      map(percent => (percent === undefined ? undefined : { percent })),
    ),
  );
  /** The percentage of the price to pay in advance. Without it no quote can be accepted. */
  readonly advanceAmount = computed(() => this.advance.value()?.percent);
  readonly isEnteringCode = signal(false);

  constructor() {
    this.coupon.load();
  }
  ngOnDestroy(): void {
    this.booking.leave();
  }

  readonly quote = computed<ServiceQuoteRecord | undefined>(() => this.quotationDetail.value()?.service_bid[0]);
  get isOpen(): boolean {
    const quote = this.quote();
    return canAccept(quote?.source_id, quote?.bid_id.bid_status);
  }
  get accept_btn_disabled(): boolean {
    return this.advanceAmount() === undefined || !this.isOpen;
  }
  /** The status that explains why the quote can't be accepted. */
  get status() {
    const { source_id, bid_id } = this.quote()!;
    return quoteStatus(bid_id.bid_status) ?? requestStatus(source_id);
  }
  get holdsUntil(): string {
    const end = this.quote()?.source_id.end_date;
    return end ? `${fullDate(end)}, ${clockTime(end)}` : '';
  }
  /** The transit time; if unknown, the day of departure. */
  get transitText(): string {
    const { days, source_id } = this.quote()!;
    const day = shortDay(fieldValue(source_id, 'expexted_date_of_depature') as string);
    return days ? daysText(days) : day && translate('leaves-on', { day });
  }

  // The price

  readonly bill = computed<QuoteBill>(() => {
    const quote = this.quote()!;
    const coupon = this.isBooked ? bookedCoupon(quote) : this.coupon.applied();
    return billOf(this.quotationDetail.value()!, quote.currency, coupon, this.advanceAmount());
  });
  /** Whether the quote is booked. A colleague may have booked it, even with a coupon, while this page was open. */
  private get isBooked(): boolean {
    return this.quote()?.bid_id.bid_status === 'Won';
  }
  readonly lines = computed<BillLine[]>(() => {
    const quote = this.quote()!;
    if (this.isBooked) return bookedLines(this.quotationDetail.value()!, quote);
    const { price, taxes, discount, payable, advance, rest } = this.bill();
    const { source_id } = quote;
    const containers = containersText(valueText(fieldValue(source_id, 'display_containers')));
    const code = this.coupon.applied()?.coupon_code;
    const percent = this.advanceAmount();
    const lines: BillLine[] = [
      { label: [serviceName(source_id.source_id), containers].filter(Boolean).join(', '), amount: price - taxes },
      { label: translate('taxes'), amount: taxes },
    ];
    if (code) lines.push({ label: translate('coupon-code', { code }), amount: discount, isSubtracted: true });
    // The advance is still unknown, or the quote can't be accepted: only the total is shown.
    if (percent === undefined || !this.isOpen) return [...lines, { label: translate('you-pay-in-all'), amount: payable }];
    return [
      ...lines,
      { label: translate('you-pay-now-percent', { percent }), amount: advance, isSubtracted: true },
      { label: translate(source_id.lane ? 'you-pay-before-loading' : 'you-pay-later'), amount: rest },
    ];
  });
  readonly sums = computed<Sum[]>(() => [{ amount: this.bill().advance, currency: this.quote()!.currency }]);
  /** The minimum order amount of a coupon, shown on its chip. */
  minimumText({ min_order_amount: least, currency = '' }: CouponRecord): string {
    // The service may name the currency by its id. A coupon only counts in that of the quote.
    const code = currency.length > 3 ? this.quote()!.currency : currency;
    return least ? translate('from-amount', { amount: `${code} ${amountText(least, code, { short: true })}` }) : '';
  }
  get savingsText(): string {
    const { currency } = this.quote()!;
    return translate('you-save', { amount: sumText({ amount: this.bill().discount, currency }) });
  }

  /** Returns to the request, where users who don't want to wait will find the booking. */
  returnToRequest(): void {
    void this.nav.navigateBack(this.requestRoute);
  }
  private get requestRoute(): string[] {
    const { _id, source_id } = this.quote()!.source_id;
    return [`/${routingURL[requestPage(source_id.navigation) ?? 'MyServiceDetailPage']}`, _id];
  }
  /** Returns to the request and opens the summary of the new booking over it. */
  async summaryDetail(): Promise<void> {
    await this.nav.navigateBack(this.requestRoute);
    void this.overlays.modal('SummaryDetailPage', { quotation_id: this.quotation_id, isNew: true });
  }
}
