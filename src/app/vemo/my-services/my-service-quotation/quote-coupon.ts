import { inject, signal } from '@angular/core';
import { type Observable, of, type Subscription, switchMap, tap } from 'rxjs';
import { serverMessage } from '@app/core/server-message';
import type { CouponRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';

/** The coupons that a booking can take, and the one that it has taken. */
export class QuoteCoupon {
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);

  readonly couponList = signal<readonly CouponRecord[]>([]);
  readonly couponCode = signal('');
  /** The one that counts. */
  readonly applied = signal<CouponRecord | undefined>(undefined);
  /** The last code was refused. */
  readonly isValidCoupon = signal(false);
  readonly isChecking = signal(false);
  private check?: Subscription;

  constructor(private readonly quotation_id: string) {}

  load(): void {
    // Without them a code can still be typed.
    this.list().subscribe({ error: () => undefined });
  }
  private list(): Observable<unknown> {
    return this.orders.getCouponList({ skip: 0, limit: 10 }).pipe(tap(({ data }) => this.couponList.set(data)));
  }
  /** A code counts once the platform has accepted it for this quote; what it takes off stands in the list. */
  success(code: string): void {
    const coupon_code = code.trim();
    if (!coupon_code) return;
    this.couponCode.set(coupon_code);
    this._aws.triggerTraderEvent(TraderEventType.Coupon_apply, { sourcePage: 'My Services Quotation' });
    this.check?.unsubscribe();
    this.isChecking.set(true);
    // The code before was refused, not this one.
    this.isValidCoupon.set(false);
    // What a good code takes off is unknown as long as the list is: that is no reason to call it refused.
    const known = this.couponList().length ? of(undefined) : this.list();
    const asked = known.pipe(switchMap(() => this.orders.applyCouponCode({ coupon_code, quotation_id: this.quotation_id })));
    this.check = asked.subscribe({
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
    this.check?.unsubscribe();
    this.couponCode.set('');
    this.applied.set(undefined);
    this.isValidCoupon.set(false);
    this.isChecking.set(false);
  }
}
