import { inject, signal } from '@angular/core';
import { type Observable, of, type Subscription, switchMap, tap } from 'rxjs';
import { serverMessage } from '@app/core/server-message';
import type { CouponRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';

/** The available coupons for a booking, and the applied one. */
export class QuoteCoupon {
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);

  readonly couponList = signal<readonly CouponRecord[]>([]);
  readonly couponCode = signal('');
  readonly applied = signal<CouponRecord | undefined>(undefined);
  /** Whether the last code was rejected. */
  readonly isValidCoupon = signal(false);
  readonly isChecking = signal(false);
  private checkRequest?: Subscription;

  constructor(private readonly quotation_id: string) {}

  load(): void {
    // Optional: a code can be typed without the list.
    this.loadList().subscribe({ error: () => undefined });
  }
  private loadList(): Observable<unknown> {
    return this.orders.getCouponList({ skip: 0, limit: 10 }).pipe(tap(({ data }) => this.couponList.set(data)));
  }
  /** Applies a code if the platform accepts it for this quote. Its discount comes from the coupon list. */
  apply(code: string): void {
    const coupon_code = code.trim();
    if (!coupon_code) return;
    this.couponCode.set(coupon_code);
    this._aws.triggerTraderEvent(TraderEventType.Coupon_apply, { sourcePage: 'My Services Quotation' });
    this.checkRequest?.unsubscribe();
    this.isChecking.set(true);
    // The error belonged to the previous code.
    this.isValidCoupon.set(false);
    // The discount comes from the coupon list. That has to load first, or a valid code would look rejected.
    const known = this.couponList().length ? of(undefined) : this.loadList();
    const asked = known.pipe(switchMap(() => this.orders.applyCouponCode({ coupon_code, quotation_id: this.quotation_id })));
    this.checkRequest = asked.subscribe({
      next: ({ isValid }) => {
        this.isChecking.set(false);
        const applied = isValid ? this.couponList().find(coupon => coupon.coupon_code === coupon_code) : undefined;
        this.applied.set(applied);
        this.isValidCoupon.set(!applied);
      },
      error: (failure: unknown) => {
        this.isChecking.set(false);
        void this.util.presentToast(serverMessage(failure));
      },
    });
  }
  clearCoupon(): void {
    this.checkRequest?.unsubscribe();
    this.couponCode.set('');
    this.applied.set(undefined);
    this.isValidCoupon.set(false);
    this.isChecking.set(false);
  }
}
