import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { ActionSheetButton } from '@ionic/core/components';
import type { OmsOrderDetail } from '@app/records/orders';
import type { EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { GuaranteedOrderDetail } from '../order-detail/guaranteed-order-detail';
import type { SubTab } from '../order-detail/order-detail';
import { transportFactsOf } from '../order-terms';
import type { Control, Move } from '../order-moves';
import { type Side, SIDES } from '../order-sides';
import { OrderDetailPartsModule } from '../order-detail/order-detail-parts.module';

const PAGE = 'Logistics Orders Detail Page';
const EVENTS: Partial<Record<Control, TraderEventType>> = {
  acceptBtn: TraderEventType.Logistics_accept_CTA,
  rejectBtn: TraderEventType.Logistics_reject_CTA,
  closeOrderBtn: TraderEventType.Logistics_close_order,
};

/** An order of transport, from either side: who has ordered it, or who carries it out. */
@Component({
  selector: 'app-logistics-order-detail',
  imports: [OrderDetailPartsModule],
  templateUrl: '../order-detail/order-detail.html',
  styleUrl: '../order-detail/order-detail.scss',
})
export class LogisticsOrderDetailPage extends GuaranteedOrderDetail {
  private readonly pg = inject(PgService);

  readonly side: Side = inject(ActivatedRoute).snapshot.paramMap.get('type') === 'PO' ? 'purchase' : 'sale';
  protected readonly kind = 'logistics';
  readonly corePage = 'LogisticsOrderDetail';
  override readonly isTransport = true;
  override readonly tabs: readonly SubTab[] = ['basic', 'items', 'payments'];
  /** Of the business's own guarantee; the consent names it where the credit line doesn't. */
  private guaranteeProduct?: string;

  override get productsDeta(): string | undefined {
    return super.productsDeta ?? this.guaranteeProduct;
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    const product = this.pg.fetchPgProductList();
    product.subscribe({ next: ({ data }) => (this.guaranteeProduct = data?.pgEnabledLoanProducts?.[0]?.name), error: () => undefined });
  }
  protected override show(detail: OmsOrderDetail): void {
    // The list of payments comes on its own; until then what was known of it stays.
    super.show({ ...detail, payments: detail.payments ?? this.detail?.payments });
    this.transportFacts = transportFactsOf(detail);
  }
  protected override loadMore(detail: OmsOrderDetail): void {
    this.change.load(detail);
    this.arePaymentsLost = false;
    this.also(
      this.orders.getOrderPayments(detail.order_data.id).subscribe({
        next: ({ data }) => {
          detail.payments = data;
          this.findStops(detail);
        },
        error: () => (this.arePaymentsLost = !detail.payments),
      }),
    );
  }

  // A carrier has no way to take an order back, and is paid and reminded elsewhere.

  override get moves(): readonly Move[] {
    return super.moves.filter(move => move.control !== 'withdrawBtn');
  }
  override get asksForPayment(): boolean {
    return false;
  }
  override get isDue(): boolean {
    return false;
  }
  override get canDispute(): boolean {
    return false;
  }
  override get reminder(): undefined {
    return undefined;
  }
  protected reminded(): void {
    // Nobody is reminded here.
  }
  protected async disputeRaised(): Promise<void> {
    // Nothing is disputed here.
  }

  override tabChange(tab: SubTab): void {
    this.tab = tab;
  }
  override reportAction({ control }: Move): void {
    const type = EVENTS[control];
    if (type) this.report(type);
  }
  closeSheetClosed(): void {
    this.report(TraderEventType.Logistics_force_close);
  }

  protected override menuOf(detail: OmsOrderDetail): ActionSheetButton[] {
    const complain = (blockOrReport: 'Report' | 'Block', type: TraderEventType) =>
      this.complaint(blockOrReport, detail[SIDES[this.side].partner].organization_id._id, 'order', () => this.report(type));
    return [
      complain('Report', TraderEventType.Logistics_report_action),
      complain('Block', TraderEventType.Logistics_block_action_CTA),
      { ...this.cancel(), cssClass: 'delete' },
    ];
  }

  // What is reported

  override report(type: TraderEventType, details?: EventDetails): void {
    if (this.detail) this._aws.triggerTraderEvent(type, { ...details, sourcePage: PAGE });
  }
}
