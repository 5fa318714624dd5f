import { inject, Injectable } from '@angular/core';
import { environment } from '@env';
import { AppLife, BACK_PRIORITY } from './app-life';
import { loadScript } from './load-script';

/** Why the payment failed, as reported by the gateway. */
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
    /** Calls `ondismiss`, as when the user closes the checkout. */
    close?(): void;
  };
}

/** Opens the payment gateway's own checkout over the page. */
@Injectable({ providedIn: 'root' })
export class Checkout {
  private readonly life = inject(AppLife);
  /** Closes the open checkout, as the user can. Undefined if none is open. */
  close?: () => void;

  /** Loads the checkout's script. Pages that the user can leave meanwhile do this first, so that no checkout opens over another page. */
  load(): Promise<void> {
    return loadScript(environment.razorpay_checkout_script_url);
  }
  /** Resolves with exactly one outcome, the first that the gateway reports. Fails if the checkout can't be shown. */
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
        // With retries, a payment could still succeed after its failure was reported.
        retry: { enabled: false },
        handler: (paid: CheckoutReceipt) => end({ paid }),
        modal: { ...options.modal, ondismiss: () => end({ closed: true }) },
      });
      checkout.on('payment.failed', ({ error }) => end({ failed: error }));
      // Back closes the checkout, not the page behind it.
      this.close = () => checkout.close?.();
      const unregister = this.life.onBack(BACK_PRIORITY.top, this.close);
      const release = () => {
        unregister();
        this.close = undefined;
      };
      try {
        checkout.open();
      } catch (error) {
        release();
        fail(error);
      }
    });
  }
}
