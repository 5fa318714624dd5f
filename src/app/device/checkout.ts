import { inject, Injectable } from '@angular/core';
import { environment } from '@env';
import { AppLife, BACK } from './app-life';
import { outsideScript } from './outside-script';

/** Why the gateway took no money, as it says so itself. */
export interface CheckoutError {
  code?: string;
  description?: string;
  source?: string;
  step?: string;
  reason?: string;
  metadata?: { payment_id?: string; order_id?: string };
}
export interface CheckoutReceipt {
  razorpay_payment_id: string;
  razorpay_order_id?: string;
  razorpay_signature?: string;
}
export type CheckoutOutcome = { paid: CheckoutReceipt } | { failed: CheckoutError } | { closed: true };

interface Gateway {
  new (options: Record<string, unknown>): {
    on(event: 'payment.failed', tell: (failure: { error: CheckoutError }) => void): void;
    open(): void;
    /** Tells like the user's own closing. */
    close?(): void;
  };
}

/** The payment gateway's own checkout over the page. */
@Injectable({ providedIn: 'root' })
export class Checkout {
  private readonly life = inject(AppLife);

  /** Makes it ready, for pages that can be left meanwhile: then nothing opens that nobody waits for. */
  load(): Promise<void> {
    return outsideScript(environment.razorpay_checkout_script_url);
  }
  /** Ends with exactly one outcome, the first that the gateway tells. Fails when the checkout can't be shown. */
  async open(options: Record<string, unknown> & { modal?: object }): Promise<CheckoutOutcome> {
    await this.load();
    const { Razorpay } = window as unknown as { Razorpay: Gateway };
    return new Promise((done, fail) => {
      const end = (outcome: CheckoutOutcome) => {
        release();
        done(outcome);
      };
      const checkout = new Razorpay({
        ...options,
        handler: (paid: CheckoutReceipt) => end({ paid }),
        modal: { ...options.modal, ondismiss: () => end({ closed: true }) },
      });
      checkout.on('payment.failed', ({ error }) => end({ failed: error }));
      // The phone's back button closes the checkout, and not the page behind it.
      const release = this.life.onBack(BACK.tour, () => checkout.close?.());
      try {
        checkout.open();
      } catch (error) {
        release();
        fail(error);
      }
    });
  }
}
