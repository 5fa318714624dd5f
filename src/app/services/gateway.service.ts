import { inject, Injectable } from '@angular/core';
import { catchError, delayWhen, firstValueFrom, from, map, type Observable, of, switchMap, tap, throwError } from 'rxjs';
import { environment } from '@env';
import { tellEarlierPayment } from '@app/core/earlier-payment';
import { Overlays } from '@app/core/overlays';
import type { Patience } from '@app/core/patience';
import { Lasting } from '@app/core/sent-once';
import { Failure, isMissing } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { Checkout, type CheckoutOutcome } from '@app/device/checkout';
import type { GatewayPayment } from '@app/records/orders';
import { LoansService } from './loans.service';
import { VorizApiService } from './voriz-api.service';

/** What the platform has opened at the gateway for a payment. */
export type GatewayOrder = GatewayPayment['tqPaymentOrder']['data'];

interface CheckoutLook {
  amount: number | string;
  description: string;
  currency?: string;
  /** The ways to pay, where a lender has their own. */
  display?: object;
  color?: string;
  /** Who pays, when it isn't the business as such. */
  prefill?: { email: string; contact?: string };
}

/** Something that is owed, as its page pays it. */
interface GatewayDebt {
  /** Which one, whatever page it is paid from: "loan 3118". */
  about: string;
  /** Lets the platform open a payment for it. */
  begin(): Observable<{ id: string | number; order: GatewayOrder; look: CheckoutLook }>;
  /** Whether a payment went through whose checkout was closed. */
  wasPaid(id: string): Observable<boolean>;
}
/** The number of the payment, and how its checkout ended just now; without that it was paid before. */
export interface GatewayEnd {
  id: string;
  now?: { order: GatewayOrder; outcome: CheckoutOutcome };
}
/**
 * The last payment of a debt whose checkout was shown and didn't say how it ended. The bank may have the money all the same,
 * also when the phone has closed the app behind the one in which its user paid.
 */
interface Unsure {
  id: string;
  at: number;
}
/** After so many milliseconds whoever pays the same debt means another part of it. */
const FORGOTTEN = 86_400_000;

/** Nobody has seen a checkout. */
export class NoCheckout extends Failure {}

/** UPI first, then net banking, and nothing else. */
const WAYS = {
  blocks: {
    upi: { name: 'Pay using UPI', instruments: [{ method: 'upi', flows: ['qr', 'collect', 'intent'] }] },
    other: { name: 'Other Payment modes', instruments: [{ method: 'netbanking' }] },
  },
  sequence: ['block.upi', 'block.other'],
  preferences: { show_default_blocks: false },
};

/**
 * Pays through the gateway: `pay` shows its checkout and says how it ended, `report` tells the platform. The gateway
 * settles what was paid, so a report may come twice or late, but a payment is never asked for again because of it.
 */
@Injectable({ providedIn: 'root' })
export class GatewayService {
  private readonly checkout = inject(Checkout);
  private readonly overlays = inject(Overlays);
  private readonly loans = inject(LoansService);
  private readonly voriz = inject(VorizApiService);
  private appId?: string;
  /** All payments whose checkout has been open. */
  readonly shown = new Set<string>();

  /**
   * The payment of a debt that went through although its checkout never said so: whoever pays another way has to hear of it, too.
   * False when there is none, nothing once the user has left.
   */
  async earlier({ about, wasPaid }: Omit<GatewayDebt, 'begin'>, waiting: Patience): Promise<string | false | undefined> {
    const unsure = new Lasting<Unsure>('Checkout', about);
    const before = unsure.read();
    if (!before || Date.now() - before.at >= FORGOTTEN) return false;
    const isPaid = await waiting.answer(
      wasPaid(before.id).pipe(catchError((failure: unknown) => (isMissing(failure) ? of(false) : throwError(() => failure)))),
    );
    if (!isPaid) return isPaid;
    unsure.drop();
    await tellEarlierPayment(this.overlays);
    return before.id;
  }

  /**
   * Pays what is owed, of whichever kind: whatever was paid before is found first, and no second checkout opens for it. Nothing
   * once the user has left.
   */
  async pay({ about, begin, wasPaid }: GatewayDebt, waiting: Patience): Promise<GatewayEnd | undefined> {
    const before = await this.earlier({ about, wasPaid }, waiting);
    if (before !== false) return before === undefined ? undefined : { id: before };
    const unsure = new Lasting<Unsure>('Checkout', about);
    // Whoever goes back while the checkout still loads doesn't want it over another page. That it can't load, `open` says.
    const load = () => from(this.checkout.load().catch(() => undefined));
    const begun = await waiting.answer(begin().pipe(delayWhen(load)));
    if (!begun) return undefined;
    const { order, look } = begun;
    const id = String(begun.id);
    this.shown.add(id);
    // As long as the platform opens no other one, a bank may still confirm the one before.
    unsure.keep({ id, at: Date.now() });
    // A second window may have opened another one since, of which nobody knows yet.
    const forget = () => unsure.read()?.id === id && unsure.drop();
    const outcome = await this.open(order, look).catch(() => {
      this.shown.delete(id);
      forget();
      throw new NoCheckout(0);
    });
    if (!('closed' in outcome)) forget();
    return { id, now: { order, outcome } };
  }

  /** What is charged stands in the order, whatever `amount` says. */
  private open(
    order: GatewayOrder,
    { amount, description, currency = 'INR', display = WAYS, color = '#3399cc', prefill }: CheckoutLook,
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
      retry: { enabled: false },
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

  /** Answers where a repayment goes on, if the platform says so. Nothing is reported of a checkout that was only closed. */
  report({ partnerOrderId, cashTransactionId }: GatewayOrder, outcome: CheckoutOutcome): Observable<string | null> {
    if ('closed' in outcome) return of(null);
    const said = new URLSearchParams(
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
    return this.knownApp().pipe(
      switchMap(appId => this.loans.razorpayCallBackUrlApi({ ...order, appId }, said.toString())),
      map(answer => answer.headers.get('Location')),
    );
  }
  /** Tries for a while, for whoever doesn't wait for it. */
  async reportQuietly(order: GatewayOrder, outcome: CheckoutOutcome): Promise<void> {
    for (let tries = 0; tries < 3; tries++)
      if (await firstValueFrom(this.report(order, outcome).pipe(map(() => true))).catch(() => false)) return;
  }

  private knownApp(): Observable<string> {
    if (this.appId) return of(this.appId);
    return this.voriz.vorizZoltraService<{ razorpayCallBackURL: { appId: string } }>({ type: 'Api_static_content' }).pipe(
      map(({ value }) => value.razorpayCallBackURL.appId),
      tap(appId => (this.appId = appId)),
    );
  }
}
