import { Component, inject, input, model, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { WholeList } from '@app/core/whole-list';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { BaseModule } from '@app/ui/base.module';

/** The order status and the payment status to show. An empty string means all. */
export interface OrderFilter {
  orderValue: string;
  paymentValue: string;
}

/** Asks which orders to show. Closes with the choice, or with false when it was only closed. */
@Component({
  selector: 'app-oms-my-order-filter',
  imports: [BaseModule],
  templateUrl: './oms-my-order-filter.page.html',
})
export class OmsMyOrderFilterPage {
  private readonly orders = inject(OrdersService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);

  readonly orderValue = model('');
  readonly paymentValue = model('');
  readonly sourcePage = input('');

  readonly sections = ['orderStatus', 'paymentStatus'] as const;
  readonly section = signal<(typeof this.sections)[number]>('orderStatus');
  readonly orderStatus = this.listOf('sale-order');
  readonly paymentStatus = this.listOf('payment');

  private listOf(type: 'sale-order' | 'payment') {
    return new WholeList(() => this.orders.omsMyOrderFilter({ skip: 0, limit: 100, type }));
  }
  get list() {
    return this.section() === 'orderStatus' ? this.orderStatus : this.paymentStatus;
  }
  get chosen(): string {
    return this.section() === 'orderStatus' ? this.orderValue() : this.paymentValue();
  }
  choose(value: string): void {
    if (this.section() === 'orderStatus') this.orderValue.set(value);
    else this.paymentValue.set(value);
  }

  showResults(): void {
    this.close({ orderValue: this.orderValue(), paymentValue: this.paymentValue() });
    this.report(TraderEventType.Order_filters_applied);
  }
  clearAll(): void {
    this.report(TraderEventType.Order_filters_removed);
    this.close({ orderValue: '', paymentValue: '' });
  }
  close(result: OrderFilter | false): void {
    void this.overlays.close(result);
  }

  private report(type: TraderEventType): void {
    this._aws.triggerTraderEvent(type, { sourcePage: this.sourcePage() });
  }
}
