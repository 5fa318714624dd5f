import { computed, Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { catchError, forkJoin, map, type Observable, of, tap, timeout } from 'rxjs';
import { Poller } from '@app/core/poller';
import { shortDay } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { REQUEST_TIMEOUT } from '@app/core/pending-request';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { ServiceQuoteRecord } from '@app/records/services';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { valueText, fieldValue } from '../../service-form/request-facts';
import { QuoteNavigation } from '../quote-navigation';
import { canAccept, requestStatus } from '../request-status';
import { serviceName } from '../service-texts';
import { TimeLeft } from '../time-left';

/** The maximum number of quotes on the page; more are hard to compare. */
const MAX_QUOTES = 30;

interface Quotes {
  /** The cheapest first. */
  quotes: ServiceQuoteRecord[];
  bid_count: number;
  quotesError?: unknown;
}

/** The base of both detail pages for service requests: the status, the quotes, and the requested details. */
@Directive()
export abstract class RequestDetail {
  protected readonly orders = inject(OrdersService);
  private readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  abstract readonly navigation: QuoteNavigation;
  /** The key of the page's title until the request has loaded. */
  protected abstract readonly titleKey: string;

  private readonly loadRequest = () =>
    forkJoin([this.orders.getFreightForwardDetail(this.id), this.loadQuotes()]).pipe(
      map(([{ data: request }, quotes]) => ({ request, ...quotes })),
    );
  readonly requestAndQuotes = new LoadedRecord(this.loadRequest);
  readonly request = computed(() => this.requestAndQuotes.value()?.request);
  readonly quotes = computed(() => this.requestAndQuotes.value()?.quotes ?? []);
  readonly bid_count = computed(() => this.requestAndQuotes.value()?.bid_count ?? 0);
  readonly listPage = routingURL.MyServiceListPage;
  readonly allQuotesPage = routingURL.MyServiceQuotationListPage;
  readonly statusOf = requestStatus;
  private readonly countdown = new TimeLeft();
  /** Polls for new quotes and for the bank's confirmation of a payment. */
  private readonly poller = new Poller({
    request: () =>
      this.loadRequest().pipe(
        tap(answer => this.requestAndQuotes.value.set(answer)),
        map(({ request }) => (request.request_status !== 'Open' && !request.is_payment_pending) || undefined),
      ),
    onDecision: () => undefined,
    every: 10_000,
  });

  ionViewWillEnter(): void {
    this.poller.start();
    this.countdown.start();
  }
  ionViewWillLeave(): void {
    this.poller.stop();
    this.countdown.stop();
  }

  private loadQuotes(): Observable<Quotes> {
    return this.orders.getQuotationList(this.id, { skip: 0, limit: MAX_QUOTES }).pipe(
      map(({ services, count: bid_count }) => {
        // The server counts quotes but sends none that is readable.
        if (bid_count && !services.length) throw new Failure(500);
        return { bid_count, quotes: [...services].sort((a, b) => a.bid_id.bid_amount - b.bid_id.bid_amount) };
      }),
      // The request is shown even if its quotes fail to load.
      timeout(REQUEST_TIMEOUT / 3),
      catchError((quotesError: unknown) => of({ bid_count: this.bid_count(), quotes: this.quotes(), quotesError })),
    );
  }

  get title(): string {
    const service = this.request()?.source_id;
    if (!service) return translate(this.titleKey);
    return service.navigation === 'freight_forwarding' ? translate('freight-request') : serviceName(service);
  }
  get subtitle(): string {
    const request = this.request();
    return valueText(fieldValue(request, 'product_name')) || valueText(fieldValue(request, 'organization_name'));
  }
  get departure(): string {
    const day = shortDay(fieldValue(this.request(), 'expexted_date_of_depature') as string);
    return day && translate('leaves-on', { day });
  }
  get timeLeft(): string {
    const request = this.request();
    return request?.end_date && !this.showCard(request.end_date) ? this.countdown.of(request) : '';
  }
  /** Whether the time to choose a quote is over. */
  showCard(end: string): boolean {
    return Date.parse(end) < Date.now();
  }

  readonly booked = computed(() => this.quotes().find(({ bid_id }) => bid_id.bid_status === 'Won'));
  readonly cheapest = computed(() => this.quotes().find(({ bid_id }) => canAccept(this.request(), bid_id.bid_status)));
}
