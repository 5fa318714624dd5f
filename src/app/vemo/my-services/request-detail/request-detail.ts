import { computed, Directive, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { catchError, forkJoin, map, type Observable, of, tap, timeout } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { shortDay } from '@app/core/dates';
import { Loaded } from '@app/core/loaded';
import { SILENCE } from '@app/core/patience';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { ServiceQuoteRecord } from '@app/records/services';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { textOf, valueOf } from '../../service-form/asked-for';
import { QuoteWays } from '../quote-ways';
import { canAccept, requestLook } from '../request-status';
import { serviceName } from '../service-look';
import { TimeLeft } from '../time-left';

/** Nobody compares more of them on one page. */
const MOST = 30;

interface Quotes {
  /** The cheapest first. */
  quotes: ServiceQuoteRecord[];
  bid_count: number;
  quotesError?: unknown;
}

/** What both pages do that show one request: how it stands, what vendors ask for, and what was asked for. */
@Directive()
export abstract class RequestDetail {
  protected readonly orders = inject(OrdersService);
  private readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  abstract readonly ways: QuoteWays;
  /** What its head says until the request says it better. */
  protected abstract readonly kind: string;

  private readonly ask = () =>
    forkJoin([this.orders.getFreightForwardDetail(this.id), this.readQuotes()]).pipe(
      map(([{ data: request }, quotes]) => ({ request, ...quotes })),
    );
  readonly loaded = new Loaded(this.ask);
  readonly request = computed(() => this.loaded.value()?.request);
  readonly quotes = computed(() => this.loaded.value()?.quotes ?? []);
  readonly bid_count = computed(() => this.loaded.value()?.bid_count ?? 0);
  readonly list = routingURL.MyServiceListPage;
  readonly all = routingURL.MyServiceQuotationListPage;
  readonly look = requestLook;
  private readonly left = new TimeLeft();
  /** Vendors answer after a while, and so do banks. */
  private readonly asking = new AskAgain({
    ask: () =>
      this.ask().pipe(
        tap(answer => this.loaded.value.set(answer)),
        map(({ request }) => (request.request_status !== 'Open' && !request.is_payment_pending) || undefined),
      ),
    decided: () => undefined,
    every: 10_000,
  });

  ionViewWillEnter(): void {
    this.asking.start();
    this.left.start();
  }
  ionViewWillLeave(): void {
    this.asking.stop();
    this.left.stop();
  }

  private readQuotes(): Observable<Quotes> {
    return this.orders.getQuotationList(this.id, { skip: 0, limit: MOST }).pipe(
      map(({ services, count: bid_count }) => {
        // There are some, and none of them can be read.
        if (bid_count && !services.length) throw new Failure(500);
        return { bid_count, quotes: [...services].sort((a, b) => a.bid_id.bid_amount - b.bid_id.bid_amount) };
      }),
      // What was asked for can be read without them.
      timeout(SILENCE / 3),
      catchError((quotesError: unknown) => of({ bid_count: this.bid_count(), quotes: this.quotes(), quotesError })),
    );
  }

  get title(): string {
    const service = this.request()?.source_id;
    if (!service) return translate(this.kind);
    return service.navigation === 'freight_forwarding' ? translate('freight-request') : serviceName(service);
  }
  get goods(): string {
    const request = this.request();
    return textOf(valueOf(request, 'product_name')) || textOf(valueOf(request, 'organization_name'));
  }
  get departure(): string {
    const day = shortDay(valueOf(this.request(), 'expexted_date_of_depature') as string);
    return day && translate('leaves-on', { day });
  }
  get timeLeft(): string {
    const request = this.request();
    return request?.end_date && !this.showCard(request.end_date) ? this.left.of(request) : '';
  }
  showCard(end: string): boolean {
    return Date.parse(end) < Date.now();
  }

  readonly booked = computed(() => this.quotes().find(({ bid_id }) => bid_id.bid_status === 'Won'));
  readonly cheapest = computed(() => this.quotes().find(({ bid_id }) => canAccept(this.request(), bid_id.bid_status)));
}
