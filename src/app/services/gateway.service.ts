import { inject, Injectable } from '@angular/core';
import { catchError, firstValueFrom, from, map, type Observable, of, retry, switchMap, tap, throwError } from 'rxjs';
import { environment } from '@env';
import { showEarlierPayment } from '@app/core/earlier-payment';
import type { Sum } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import type { PendingRequest } from '@app/core/pending-request';
import { StoredAttempt } from '@app/core/sent-once';
import { Failure, isRefusedForGood } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { Checkout, type CheckoutOutcome } from '@app/device/checkout';
import type { GatewayPayment } from '@app/records/orders';
import { LoansService } from './loans.service';
import { VorizApiService } from './voriz-api.service';

/** The order that the server has created at the payment gateway. */
type GatewayOrder = GatewayPayment['tqPaymentOrder']['data'];

interface CheckoutOptions {
  amount: number | string;
  description: string;
  currency?: string;
  /** The payment methods, where a lender has its own. */
  display?: object;
  color?: string;
  /** The payer's contact data, when they differ from the business's. */
  prefill?: { email: string; contact?: string };
}

/** A debt, as a page describes it in order to pay it. */
interface GatewayDebt {
  /** Identifies the debt on whichever page it is paid: "loan 3118". */
  about: string;
  sum: Sum;
  /** Creates a payment for the debt on the server. */
  begin(): Observable<{ id: string | number; order: GatewayOrder; options: CheckoutOptions }>;
  /** Whether a payment went through although its checkout never said so. `null` while only the user knows. */
  wasPaid(id: string): Observable<boolean | null>;
  /** Tells the server that the user hasn't paid. Emits whether the payment went through all the same, `null` while the bank confirms it. */
  cancel?(id: string): Observable<boolean | null>;
}
/** The payment's ID and how its checkout ended. Without `checkout`, the debt had already been paid earlier. */
export interface GatewayResult {
  id: string;
  checkout?: { order: GatewayOrder; outcome: CheckoutOutcome };
}
/**
 * The last payment of a debt whose checkout was shown but never reported a success. It may still have gone through, for example when the
 * phone closed this app while the user paid in another one.
 */
interface UnconfirmedCheckout {
  id: string;
  at: number;
  sum: Sum;
  /** The checkout hasn't ended. If none shows, the phone has closed the app in it. */
  isOpen?: true;
}
export const unconfirmedCheckout = (about: string) => new StoredAttempt<UnconfirmedCheckout>('Checkout', about);

/** The checkout could not be shown, so nothing was paid. */
export class CheckoutNotShown extends Failure {}

/** Only UPI and net banking, in this order. */
const PAYMENT_METHODS = {
  blocks: {
    upi: { name: 'Pay using UPI', instruments: [{ method: 'upi', flows: ['qr', 'collect', 'intent'] }] },
    other: { name: 'Other Payment modes', instruments: [{ method: 'netbanking' }] },
  },
  sequence: ['block.upi', 'block.other'],
  preferences: { show_default_blocks: false },
};

/**
 * Payments through the gateway: `pay` shows the checkout and returns how it ended, `report` sends that to the server. The gateway settles
 * each payment by itself, so a report may arrive late or twice.
 */
@Injectable({ providedIn: 'root' })
export class GatewayService {
  private readonly checkout = inject(Checkout);
  private readonly overlays = inject(Overlays);
  private readonly loans = inject(LoansService);
  private readonly voriz = inject(VorizApiService);
  private appId?: string;

  /**
   * The ID of an earlier payment that went through although its checkout never said so. Call this also before paying in another way.
   * `false` when there is none, `undefined` once the user has left the page or the question.
   */
  async findEarlierPayment(
    { about, wasPaid, cancel = () => of(false) }: Omit<GatewayDebt, 'begin'>,
    waiting: PendingRequest,
  ): Promise<string | false | undefined> {
    const unsure = unconfirmedCheckout(about);
    const before = unsure.read();
    if (!before) return false;
    const { id, sum } = before;
    let isPaid = await waiting.send(
      wasPaid(id).pipe(catchError((failure: unknown) => (isRefusedForGood(failure) ? of(false) : throwError(() => failure)))),
    );
    if (isPaid === null) {
      const isUnpaid = !before.isOpen || (await this.askIfUnpaid());
      if (!isUnpaid) return isUnpaid === false ? id : undefined;
      unsure.save({ ...before, isOpen: undefined });
      isPaid = await waiting.send(cancel(id));
    }
    if (isPaid === false || isPaid === undefined) return isPaid;
    await showEarlierPayment(this.overlays, sum, !!isPaid);
    unsure.remove();
    return id;
  }
  /** Undefined if the user closes the question. */
  private askIfUnpaid(): Promise<boolean | undefined> {
    return this.overlays.dialog<boolean>('QuestionComponent', {
      title: translate('have-you-paid'),
      text: translate('have-you-paid-text'),
      yes: translate('pay-now'),
      no: translate('i-have-paid'),
    });
  }

  /**
   * Pays a debt of any kind. An earlier payment that went through is returned instead of opening a second checkout. `undefined` once the
   * user has left the page.
   */
  async pay(debt: GatewayDebt, waiting: PendingRequest): Promise<GatewayResult | undefined> {
    const before = await this.findEarlierPayment(debt, waiting);
    if (before !== false) return before === undefined ? undefined : { id: before };
    const unsure = unconfirmedCheckout(debt.about);
    // Loaded before the payment begins: one without a checkout would block its debt.
    const loaded = from(this.checkout.load()).pipe(catchError(() => throwError(() => new CheckoutNotShown(0))));
    const payment = await waiting.send(loaded.pipe(switchMap(() => debt.begin())));
    if (!payment) return undefined;
    const { order, options } = payment;
    const id = String(payment.id);
    const begun = { id, at: Date.now(), sum: debt.sum };
    unsure.save({ ...begun, isOpen: true });
    const outcome = await this.open(order, options).catch(() => undefined);
    // Another window may have stored a newer payment since, and that one must stay.
    if (unsure.read()?.id === id) {
      // Until a newer payment replaces this one, the bank may still confirm it.
      if (outcome && !('paid' in outcome)) unsure.save(begun);
      else unsure.remove();
    }
    if (!outcome) throw new CheckoutNotShown(0);
    return { id, checkout: { order, outcome } };
  }

  /** The gateway charges the amount of the order; `amount` is only shown. */
  private open(
    order: GatewayOrder,
    { amount, description, currency = 'INR', display = PAYMENT_METHODS, color = '#3399cc', prefill }: CheckoutOptions,
  ): Promise<CheckoutOutcome> {
    const organization = storage.record('organization');
    return this.checkout.open({
      key: order.partnerKeyId,
      amount,
      currency,
      name: order.partnerKeyName,
      description,
      image: environment.app_logo_url,
      order_id: order.partnerOrderId,
      webview_intent: true,
      config: { display },
      prefill: {
        name: '',
        email: organization?.organization_email?.email,
        contact: organization?.organization_transaction_phone_number?.phone_number,
        ...prefill,
      },
      notes: { address: 'Zoltrapay' },
      theme: { color },
    });
  }

  /** Emits the URL on which a repayment continues, if the server sends one. A checkout that was only closed is not reported. */
  report({ partnerOrderId, cashTransactionId }: GatewayOrder, outcome: CheckoutOutcome): Observable<string | null> {
    // Without both numbers, the server can't tell which payment this was.
    if ('closed' in outcome || !partnerOrderId || !cashTransactionId) return of(null);
    const body = new URLSearchParams(
      'paid' in outcome
        ? {
            razorpay_payment_id: outcome.paid.razorpay_payment_id,
            razorpay_order_id: outcome.paid.razorpay_order_id ?? partnerOrderId,
            razorpay_signature: outcome.paid.razorpay_signature ?? '',
          }
        : Object.entries(outcome.failed).map(([name, value]) => [
            `error[${name}]`,
            typeof value === 'string' ? value : JSON.stringify(value ?? ''),
          ]),
    );
    const order = { partnerOrderId, repaymentTransactionId: String(cashTransactionId) };
    return this.getAppId().pipe(
      switchMap(appId => this.loans.razorpayCallBackUrlApi({ ...order, appId }, body.toString())),
      map(answer => answer.headers.get('Location')),
    );
  }
  /** Reports in the background, with up to three tries. */
  async reportQuietly(order: GatewayOrder, outcome: CheckoutOutcome): Promise<void> {
    await firstValueFrom(this.report(order, outcome).pipe(retry({ count: 2, delay: 2000 }))).catch(() => undefined);
  }

  private getAppId(): Observable<string> {
    if (this.appId) return of(this.appId);
    return this.voriz.vorizZoltraService<{ razorpayCallBackURL: { appId: string } }>({ type: 'Api_static_content' }).pipe(
      map(({ value }) => value.razorpayCallBackURL.appId),
      tap(appId => (this.appId = appId)),
    );
  }
}
