import { Component, computed, inject, type OnDestroy, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { clockTime, fullDate, shortDay } from '@app/core/dates';
import { Loaded } from '@app/core/loaded';
import { amountText, type Sum, sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { CouponRecord, ServiceQuoteRecord } from '@app/records/services';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import type { BillLine } from '@app/ui/bill.component';
import { containersText, textOf, valueOf } from '../../service-form/asked-for';
import { billOf, bookedCoupon, bookedLines, type QuoteBill } from '../quote-bill';
import { QuoteWays } from '../quote-ways';
import { requestPage } from '../request-page';
import { bidLook, canAccept, requestLook } from '../request-status';
import { daysText, serviceName } from '../service-look';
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

/** What one vendor asks for, all in all, and the booking of it. */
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
  readonly booking = new QuoteBooking(
    this.quotation_id,
    this.bid_id,
    () => void this.summaryDetail(),
    () => this.quotationDetail.renew(),
  );
  readonly ways = new QuoteWays('My Services Quotation');
  readonly home = routingURL.MyServiceListPage;

  /** One that its vendor took back leaves no bid behind. */
  readonly quotationDetail = new Loaded(() =>
    this.orders.getQuotationDetail(this.quotation_id).pipe(map(detail => (detail.service_bid.length ? detail : undefined))),
  );
  /** What has to be known before a booking. */
  readonly bookingDetails = new Loaded(() => this.voriz.getQuotationBooking().pipe(map(({ data }) => data ?? [])));
  readonly advance = new Loaded(() =>
    this.orders.getAdvanceAmount('default-booking-advance').pipe(
      map(({ value }) => numberOf(value)),
      map(percent => (percent === undefined ? undefined : { percent })),
    ),
  );
  /** How many per cent of the price are paid at once; without it nothing can be accepted. */
  readonly advanceAmount = computed(() => this.advance.value()?.percent);
  readonly isTyping = signal(false);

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
  /** Why it can't be accepted. */
  get status() {
    const { source_id, bid_id } = this.quote()!;
    return bidLook(bid_id.bid_status) ?? requestLook(source_id);
  }
  get holdsUntil(): string {
    const end = this.quote()?.source_id.end_date;
    return end ? `${fullDate(end)}, ${clockTime(end)}` : '';
  }
  /** Without days the way at least has a beginning. */
  get way(): string {
    const { days, source_id } = this.quote()!;
    const day = shortDay(valueOf(source_id, 'expexted_date_of_depature') as string);
    return days ? daysText(days) : day && translate('leaves-on', { day });
  }

  // What it comes to

  readonly bill = computed<QuoteBill>(() => {
    const quote = this.quote()!;
    const coupon = this.isBooked ? bookedCoupon(quote) : this.coupon.applied();
    return billOf(this.quotationDetail.value()!, quote.currency, coupon, this.advanceAmount());
  });
  /** A colleague may have booked it, also with a coupon, while it lay open here. */
  private get isBooked(): boolean {
    return this.quote()?.bid_id.bid_status === 'Won';
  }
  readonly lines = computed<BillLine[]>(() => {
    const quote = this.quote()!;
    if (this.isBooked) return bookedLines(this.quotationDetail.value()!, quote);
    const { price, taxes, discount, payable, advance, rest } = this.bill();
    const { source_id } = quote;
    const containers = containersText(textOf(valueOf(source_id, 'display_containers')));
    const code = this.coupon.applied()?.coupon_code;
    const percent = this.advanceAmount();
    return [
      { label: [serviceName(source_id.source_id), containers].filter(Boolean).join(', '), amount: price - taxes },
      { label: translate('taxes'), amount: taxes },
      ...(code ? [{ label: translate('coupon-code', { code }), amount: discount, isLess: true }] : []),
      // Nobody knows yet what is due at once, or nothing ever will be.
      ...(percent === undefined || !this.isOpen
        ? [{ label: translate('you-pay-in-all'), amount: payable }]
        : [
            { label: translate('you-pay-now-percent', { percent }), amount: advance, isLess: true },
            { label: translate(source_id.lane ? 'you-pay-before-loading' : 'you-pay-later'), amount: rest },
          ]),
    ];
  });
  readonly sums = computed<Sum[]>(() => [{ amount: this.bill().advance, currency: this.quote()!.currency }]);
  /** What a coupon asks for stands on its chip. */
  condition({ min_order_amount: least, currency }: CouponRecord): string {
    return least ? translate('from-amount', { amount: `${currency} ${amountText(least, currency, { short: true })}` }) : '';
  }
  get saving(): string {
    const { currency } = this.quote()!;
    return translate('you-save', { amount: sumText({ amount: this.bill().discount, currency }) });
  }

  /** Whoever doesn't want to wait finds it in their request. */
  summaryLater(): void {
    void this.nav.navigateBack(this.request);
  }
  private get request(): string[] {
    const { _id, source_id } = this.quote()!.source_id;
    return [`/${routingURL[requestPage(source_id.navigation) ?? 'MyServiceDetailPage']}`, _id];
  }
  /** The request, with what was just agreed over it. */
  async summaryDetail(): Promise<void> {
    await this.nav.navigateBack(this.request);
    void this.overlays.modal('SummaryDetailPage', { quotation_id: this.quotation_id, isNew: true });
  }
}
