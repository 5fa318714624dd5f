import { inject, Injectable } from '@angular/core';
import { catchError, filter, firstValueFrom, from, map, type Observable, of, retry, switchMap, takeUntil, tap, timer } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { topOverlay } from '@app/core/overlay-order';
import type { PendingRequest } from '@app/core/pending-request';
import { isRefused } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { GatewayPayment, GatewayPaymentBody, MadePayment } from '@app/records/orders';
import { type GatewayResult, GatewayService, unconfirmedCheckout } from '@app/services/gateway.service';
import { OrdersService } from '@app/services/orders.service';
import { PaymentService } from '@app/services/payment.service';
import { UtilService } from '@app/services/util.service';
import { paymentStatusOf } from './payment-status';

/** Invoices of accepted orders that aren't paid in full. */
export const UNPAID_QUERY = {
  paymentStatus: ['Unpaid', 'Partially Paid'],
  documentType: ['Invoice'],
  documentStatus: 'Confirmed',
};

/** Identifies what is paid. All advances count as one debt. */
function debtName({ orderId, paymentData }: { orderId?: number; paymentData?: MadePayment['paymentData'] }): string {
  const order = orderId ?? entriesOf(paymentData)[0]?.orderId;
  return order ? `order ${order}` : 'advance';
}

const isPaid = (status?: string): boolean => paymentStatusOf(status).tone === 'good';
const hasFailed = (status?: string): boolean => !status || paymentStatusOf(status).tone === 'bad';

type StartedPayment = Pick<GatewayPaymentBody, 'orderId' | 'amount' | 'paymentDate'>;

/** How many milliseconds the platform's time of a payment may differ from the phone's. */
const CLOCK_TOLERANCE = 60_000;
/** How many milliseconds a page waits for the platform to learn that nothing was paid. */
const REPORT_TIMEOUT = 5000;

/** Pays invoices and advances through the gateway, and remembers payments that were started here but whose checkout never opened. */
@Injectable({ providedIn: 'root' })
export class InvoicePayments {
  private readonly orders = inject(OrdersService);
  private readonly payments = inject(PaymentService);
  private readonly gateway = inject(GatewayService);
  private readonly util = inject(UtilService);
  /** The last payment of each debt whose checkout never opened. */
  private readonly unopened = new Map<string, StartedPayment>();

  /** Opens the checkout. Returns the payment's id once it has ended; undefined if the user closed it, or left before it opened. */
  async pay(body: GatewayPaymentBody, headers: Record<string, string>, waiting: PendingRequest): Promise<number | undefined> {
    const options = { amount: body.amount, description: body.paidToOrgName };
    let recorded: Promise<GatewayPayment> | undefined;
    const begin = () => {
      // Creates the payment. A promise, so that the request completes even if the user leaves, and `markUnopened` learns its result.
      recorded = firstValueFrom(this.orders.recordPaymentReceived(body, headers));
      return from(recorded).pipe(map(({ paymentReceivedData: { id }, tqPaymentOrder: { data: order } }) => ({ id, order, options })));
    };
    let ended: GatewayResult | undefined;
    try {
      ended = await this.gateway.pay({ ...this.debtOf(body), begin }, waiting);
    } finally {
      if (!ended && recorded) this.markUnopened(body, recorded);
    }
    if (!ended) return undefined;
    this.unopened.delete(debtName(body));
    // Tells other pages to reload what the business has and owes.
    this.util.isVirtualPage.next(true);
    const id = Number(ended.id);
    if (!ended.checkout) return id;
    const { order, outcome } = ended.checkout;
    // No due amount shows that an advance was paid, so it stays remembered until the user has seen that it arrived.
    if ('paid' in outcome && !body.orderId)
      unconfirmedCheckout(debtName(body)).save({ id: ended.id, at: Date.now(), sum: this.debtOf(body).sum, isOpen: true });
    const reported = this.gateway
      .reportQuietly(order, outcome)
      .then(() => this.reportStatus(id, 'paid' in outcome ? 'COMPLETED' : 'Failed'));
    // After a closed checkout, the reports have to arrive before the platform can say whether anything was paid.
    return 'closed' in outcome ? this.findPaidAfterClosing(body, reported, waiting) : id;
  }
  /** The user may have paid, and closed the checkout because it never confirmed that. */
  private findPaidAfterClosing(body: GatewayPaymentBody, reported: Promise<void>, waiting: PendingRequest): Promise<number | undefined> {
    const timedOut = timer(REPORT_TIMEOUT).pipe(
      // A dialog tells the user about the payment: they may read it without a time limit.
      filter(() => !topOverlay()),
      // From here on, the next attempt to pay will find the earlier payment.
      tap(() => waiting.cancel()),
    );
    const paid = from(reported).pipe(
      switchMap(() => this.findEarlier(body, waiting)),
      map(id => Number(id) || undefined),
      takeUntil(timedOut),
    );
    return firstValueFrom(paid, { defaultValue: undefined }).catch(() => undefined);
  }

  /** The id of an earlier payment for this debt; `false` if there is none, `undefined` once the user has left. */
  findEarlier(body: GatewayPaymentBody, waiting: PendingRequest): Promise<string | false | undefined> {
    return this.gateway.findEarlierPayment(this.debtOf(body), waiting);
  }
  private debtOf(body: GatewayPaymentBody) {
    const wasPaid = (id: string) =>
      this.payments.paymentDetail(id).pipe(
        map(({ PaymentReceived: payment }) => payment?.paymentStatus),
        map(status => isPaid(status) || (hasFailed(status) ? false : null)),
      );
    return {
      about: debtName(body),
      sum: { amount: body.amount, currency: body.currencyCode },
      wasPaid,
      // If money was taken, the platform refuses to call it failed, or ignores that.
      cancel: (id: string) =>
        this.report(Number(id), 'Failed').pipe(
          catchError((failure: unknown) => {
            if (!isRefused(failure)) throw failure;
            return of(undefined);
          }),
          switchMap(() => wasPaid(id)),
        ),
    };
  }

  /**
   * Whether the checkout of a payment never opened, or was left on this phone without a result. Such a payment doesn't block its due: the
   * next attempt to pay finds out whether it was made.
   */
  isUnfinished(payment: MadePayment): boolean {
    return this.isLeft(payment) || this.isUnopened(payment);
  }
  /**
   * Reports payments whose checkout never opened, or they would block their dues on other phones. One whose checkout was left may have been
   * made.
   */
  reportUnopened(payments: readonly MadePayment[]): void {
    for (const payment of payments)
      if (!this.isLeft(payment) && this.isUnopened(payment)) void this.reportStatus(Number(payment.id), 'Failed');
  }
  /** The user gets to see that a payment went through, so the next attempt needn't tell them. */
  forgetIfPaid(payment: MadePayment): void {
    if (isPaid(payment.paymentStatus) && this.isLeft(payment)) unconfirmedCheckout(debtName(payment)).remove();
  }
  private isLeft(payment: Parameters<typeof debtName>[0] & { id: number | string }): boolean {
    return unconfirmedCheckout(debtName(payment)).read()?.id === String(payment.id);
  }
  /** Whether the user left before the checkout of a payment opened, or the response to its creation was lost. */
  private isUnopened(payment: MadePayment): boolean {
    const begun = this.unopened.get(debtName(payment));
    if (begun?.amount !== payment.amount || payment.createdOrgId !== storage.record('organization')?._id) return false;
    return Math.abs(Date.parse(payment.paymentDate) - Date.parse(begun.paymentDate)) < CLOCK_TOLERANCE;
  }

  /** The checkout never opened, so the payment must not stay "Initiated" on the platform. */
  private markUnopened(body: StartedPayment, recorded: Promise<GatewayPayment>): void {
    this.unopened.set(debtName(body), body);
    void recorded.then(
      ({ paymentReceivedData: { id } }) => {
        // A second attempt may have opened the checkout of the same payment by now.
        if (!this.isLeft({ ...body, id })) void this.reportStatus(id, 'Failed');
      },
      failure => {
        // The platform has no such payment.
        if (isRefused(failure)) this.unopened.delete(debtName(body));
      },
    );
  }
  private report(id: number, paymentStatus: 'COMPLETED' | 'Failed'): Observable<unknown> {
    return this.payments.paymentUpdateValue(id, { paymentStatus, paymentModeName: 'Payment Gateway' });
  }
  private async reportStatus(id: number, paymentStatus: 'COMPLETED' | 'Failed'): Promise<void> {
    const again = retry({ count: 4, delay: (_, times) => timer(times * 3000) });
    await firstValueFrom(this.report(id, paymentStatus).pipe(again)).catch(() => undefined);
  }
}
