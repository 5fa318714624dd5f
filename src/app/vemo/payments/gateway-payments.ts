import { inject, Injectable } from '@angular/core';
import { firstValueFrom, forkJoin, from, map, retry, timer } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { topOverlay } from '@app/core/overlay-order';
import type { Patience } from '@app/core/patience';
import { isRefused } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { GatewayPayment, GatewayPaymentBody, MadePayment, PaymentDueRecord } from '@app/records/orders';
import { GatewayService } from '@app/services/gateway.service';
import { OrdersService } from '@app/services/orders.service';
import { PaymentService } from '@app/services/payment.service';
import { UtilService } from '@app/services/util.service';
import { paymentStanding } from './payment-status';

/** Invoices of accepted orders that aren't paid in full. The gateway takes rupees only. */
export const UNPAID = {
  paymentStatus: ['Unpaid', 'Partially Paid'],
  documentType: ['Invoice'],
  documentStatus: 'Confirmed',
  currencyCode: 'INR',
};

/** What a bank has taken and not confirmed yet. */
export const BEING_CONFIRMED = { skip: 0, limit: -1, paymentStatus: 'Initiated' };

type Begun = Pick<GatewayPaymentBody, 'orderId' | 'amount' | 'paymentDate'>;

/** So many milliseconds after the tap the platform may have written a payment down, by its own clock. */
const SOON = 60_000;
/** So long a page waits at most until the platform has heard that nothing was paid. */
const HEARD = 5000;

/** Pays at the gateway, and knows which payments were begun here without a checkout that anybody saw. */
@Injectable({ providedIn: 'root' })
export class GatewayPayments {
  private readonly orders = inject(OrdersService);
  private readonly payments = inject(PaymentService);
  private readonly gateway = inject(GatewayService);
  private readonly util = inject(UtilService);
  /** The last one of each order, or advance: with the next the one before is off. */
  private readonly unopened = new Map<number | undefined, Begun>();
  /** The due that the user has just tapped, so that nobody waits for it again. A link has to look it up. */
  chosen?: PaymentDueRecord;
  /** "Pay now" was tapped on the page of an order, where its sum and seller stand: the checkout opens at once. */
  isRead = false;

  /** The number of the payment once its checkout has ended; nothing when the user closed it, or left before it showed. */
  async pay(body: GatewayPaymentBody, headers: Record<string, string>, waiting: Patience): Promise<number | undefined> {
    this.unopened.set(body.orderId, body);
    let recorded: Promise<GatewayPayment> | undefined;
    const look = { amount: body.amount, description: body.paidToOrgName };
    let id: number | undefined;
    try {
      const ended = await this.gateway.pay(
        {
          ...this.debtOf(body),
          // Heard out also when nobody waits for it any more.
          begin: () =>
            from((recorded = firstValueFrom(this.orders.recordPaymentReceived(body, headers)))).pipe(
              map(({ paymentReceivedData: { id }, tqPaymentOrder: { data: order } }) => ({ id, order, look })),
            ),
        },
        waiting,
      );
      if (!ended) return undefined;
      id = Number(ended.id);
      this.unopened.delete(body.orderId);
      this.util.isVirtualPage.next(true);
      if (!ended.now) return id;
      const { order, outcome } = ended.now;
      const told = this.gateway.reportQuietly(order, outcome).then(() => this.end(id!, 'paid' in outcome ? 'COMPLETED' : 'Failed'));
      // Whatever was paid the gateway tells by itself; that nothing was paid, only the app.
      if (!('closed' in outcome)) return id;
      // Whoever has paid may close it because it never said so.
      let isOver = false;
      const paid = told
        .then(() => (isOver ? undefined : this.earlier(body, waiting)))
        .catch(() => undefined)
        .finally(() => (isOver = true));
      const late = firstValueFrom(timer(HEARD)).then(() => {
        // Whoever is being told of it may read as long as they like.
        if (isOver || topOverlay()) return paid;
        // From here on it is up to the next try to find it.
        isOver = true;
        waiting.leave();
        return undefined;
      });
      return await Promise.race([paid, late]);
    } finally {
      if (!id && recorded) this.giveUp(body, recorded);
    }
  }

  /** The payment of the same debt that went through although its checkout never said so. */
  async earlier(body: GatewayPaymentBody, waiting: Patience): Promise<number | undefined> {
    return Number(await this.gateway.earlier(this.debtOf(body), waiting)) || undefined;
  }
  private debtOf({ orderId, createdOrgId }: GatewayPaymentBody) {
    return {
      about: orderId ? `order ${orderId}` : `advance ${createdOrgId}`,
      // Nobody owes an advance: whoever hasn't heard that the bank has theirs could pay another sum beside it.
      wasPaid: (before: string) =>
        forkJoin([this.payments.paymentDetail(before), this.payments.getPaymentReceivedList(BEING_CONFIRMED)]).pipe(
          map(
            ([{ PaymentReceived: made }, { data }]) =>
              paymentStanding(made?.paymentStatus).tone === 'good' || entriesOf(data).some(({ id }) => String(id) === before),
          ),
        ),
    };
  }

  /** Nobody can have paid it: the user went back before the checkout showed, or the answer got lost. It keeps no due. */
  isUnopened({ orderId, amount, paymentDate, createdOrgId }: MadePayment): boolean {
    const begun = this.unopened.get(orderId);
    if (begun?.amount !== amount || createdOrgId !== storage.record('organization')?._id) return false;
    return Math.abs(Date.parse(paymentDate) - Date.parse(String(begun.paymentDate))) < SOON;
  }

  private giveUp(body: Begun, recorded: Promise<GatewayPayment>): void {
    this.unopened.set(body.orderId, body);
    // The same payment may be open by now, for a second try.
    void recorded.then(
      ({ paymentReceivedData: { id } }) => void (!this.gateway.shown.has(String(id)) && this.end(id, 'Failed')),
      failure => void (isRefused(failure) && this.unopened.delete(body.orderId)),
    );
  }
  private async end(id: number, paymentStatus: 'COMPLETED' | 'Failed'): Promise<void> {
    const said = this.payments.paymentUpdateValue(id, { paymentStatus, paymentModeName: 'Payment Gateway' });
    const again = retry({ count: 4, delay: (_, times) => timer(times * 3000) });
    await firstValueFrom(said.pipe(again)).catch(() => undefined);
  }
}
