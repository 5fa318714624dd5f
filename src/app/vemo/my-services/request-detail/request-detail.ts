import { computed, Directive, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { catchError, map, type Observable, of, type Subscription, switchMap, tap } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { shortDay } from '@app/core/dates';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { ServiceQuoteRecord, ServiceRequestRecord } from '@app/records/services';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { textOf, valueOf } from '../../service-form/asked-for';
import { QuoteWays } from '../quote-ways';
import { canAccept, requestLook } from '../request-status';
import { serviceName } from '../service-look';

/** Nobody compares more of them on one page. */
const MOST = 30;

/** What both pages do that show one request: how it stands, what vendors ask for, and what was asked for. */
@Directive()
export abstract class RequestDetail {
  protected readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  abstract readonly ways: QuoteWays;
  /** What its head says until the request says it better. */
  protected abstract readonly kind: string;

  readonly request = signal<ServiceRequestRecord | undefined>(undefined);
  readonly quotes = signal<ServiceQuoteRecord[]>([]);
  readonly bid_count = signal(0);
  readonly showLoader = signal(true);
  readonly error = signal<unknown>(undefined);
  readonly quotesError = signal<unknown>(undefined);
  readonly list = routingURL.MyServiceListPage;
  readonly all = routingURL.MyServiceQuotationListPage;
  readonly look = requestLook;
  /** Vendors answer after a while, and so do banks. */
  private readonly asking = new AskAgain({
    ask: () => this.ask(),
    decided: () => undefined,
    every: 10_000,
  });
  private loading?: Subscription;

  /** A booking may have been made meanwhile. */
  ionViewWillEnter(): void {
    this.load();
  }
  ionViewWillLeave(): void {
    // Its answer would begin to ask again, for a page that is gone.
    this.loading?.unsubscribe();
    this.asking.stop();
  }

  doRefresh(): void {
    this.request.set(undefined);
    this.showLoader.set(true);
    this.load();
  }
  load(): void {
    this.error.set(undefined);
    this.showLoader.set(!this.request());
    this.loading?.unsubscribe();
    this.loading = this.ask().subscribe({
      next: answered => {
        if (!answered) this.asking.start();
      },
      error: (failure: unknown) => {
        // What is there stays.
        this.error.set(this.request() ? undefined : failure);
        this.showLoader.set(false);
      },
    });
  }
  /** Answers once there is nothing more to wait for. */
  private ask(): Observable<true | undefined> {
    return this.orders.getFreightForwardDetail(this.id).pipe(
      switchMap(({ data }) =>
        this.orders.getQuotationList(data._id, { skip: 0, limit: MOST }).pipe(
          tap(({ services, count }) => {
            // There are some, and none of them can be read.
            if (count && !services.length) throw new Failure(500);
            this.quotesError.set(undefined);
            this.bid_count.set(count);
            this.quotes.set([...services].sort((a, b) => a.bid_id.bid_amount - b.bid_id.bid_amount));
          }),
          // What was asked for can be read without them.
          catchError((failure: unknown) => {
            this.quotesError.set(failure);
            return of(undefined);
          }),
          map(() => {
            this.request.set(data);
            this.showLoader.set(false);
            return data.request_status === 'Open' || data.is_payment_pending ? undefined : true;
          }),
        ),
      ),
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
  /** As long as there is something to choose. */
  get timeLeft(): string {
    const { end_date, request_status = '', is_payment_pending } = this.request() ?? {};
    if (!end_date || is_payment_pending || !['Open', 'Awaiting Response'].includes(request_status) || this.showCard(end_date)) return '';
    return this.util.getRunning(end_date, 'D');
  }
  showCard(end: string): boolean {
    return Date.parse(end) < Date.now();
  }

  readonly booked = computed(() => this.quotes().find(({ bid_id }) => bid_id.bid_status === 'Won'));
  readonly cheapest = computed(() => this.quotes().find(({ bid_id }) => canAccept(this.request(), bid_id.bid_status)));
}
