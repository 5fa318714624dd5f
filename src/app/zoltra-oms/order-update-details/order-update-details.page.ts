import { Component, computed, inject, input } from '@angular/core';
import { tap } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import type { OmsAmendmentRecord, OmsOrderDetail } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { isUndecided, decisionOf, statusOf } from '../order-detail/order-status';
import type { Side } from '../order-sides';
import { changeGroups } from './order-changes';

/** Shows a proposed change of an order beside what was agreed, and lets this side decide. */
@Component({
  selector: 'app-order-update-details',
  imports: [BaseModule, OutcomeComponent],
  templateUrl: './order-update-details.page.html',
  styleUrl: './order-update-details.page.scss',
})
export class OrderUpdateDetailsPage {
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);

  readonly amendmentData = input.required<OmsAmendmentRecord>();
  readonly orderData = input.required<OmsOrderDetail>();
  /** "PO" on the buyer's side. */
  readonly order_type = input<string>();

  readonly groups = computed(() => {
    const { previousValue, proposedValue } = this.amendmentData().amendmentData;
    return changeGroups(previousValue, proposedValue, this.orderData().order_data.currencyCode);
  });
  readonly accepting = new Sending();

  private readonly side = computed<Side>(() => (this.order_type() === 'PO' ? 'purchase' : 'sale'));
  readonly ownDecision = computed(() => decisionOf(this.amendmentData(), this.side()));
  readonly isUndecided = isUndecided;
  private decisionBody(amendmentStatus: 'Approved' | 'Rejected') {
    return { input: { id: this.ownDecision()?.id as number, amendmentStatus } };
  }

  async amendmentAccept(): Promise<void> {
    // Status 409 means that this change is outdated. The page of the order then shows the current one.
    const leave = ({ status }: { status?: number }) => status === 409 && void this.overlays.close({ isOutdated: true });
    const request = this.orders.amendmentUpdateStatus(this.decisionBody('Approved')).pipe(tap({ error: leave }));
    await this.accepting.send(async () => {
      const answer = await this.accepting.waiting.send(request);
      if (answer !== undefined) await this.overlays.close({ isAmendmentAccepted: true });
    });
  }
  async openAmendmentReject(): Promise<void> {
    const data = { bodyValue: this.decisionBody('Rejected'), amendmentStatus: statusOf(this.orderData(), this.side()) };
    const answer = await this.overlays.dialog<{ data?: unknown }>('OmsOrderRejectDialogComponent', data, { disableClose: true });
    if (answer?.data) await this.overlays.close({ isAmendmentRejected: true });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
