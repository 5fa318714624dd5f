import { Component, computed, inject, input, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import type { OmsAmendmentRecord, OmsOrderDetail } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { groupsOf } from './changes';

/** Shows a proposed change of an order beside what was agreed, and lets this side decide. */
@Component({
  selector: 'app-order-update-details',
  imports: [BaseModule, OutcomeComponent],
  templateUrl: './order-update-details.page.html',
  styleUrl: './order-update-details.page.scss',
})
export class OrderUpdateDetailsPage {
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  readonly amendmentData = input.required<OmsAmendmentRecord>();
  readonly orderData = input.required<OmsOrderDetail>();
  /** "PO" on the buyer's side. */
  readonly order_type = input<string>();

  readonly groups = computed(() => {
    const { previousValue, proposedValue } = this.amendmentData().amendmentData;
    return groupsOf(previousValue, proposedValue, this.orderData().order_data.currencyCode);
  });
  readonly disableSubmitBtn = signal(false);
  readonly isApproving = signal(false);
  readonly failure = signal('');
  readonly waiting = new PagePatience();

  get showShipmentDetails(): boolean {
    return !!this.groups()[0]?.changes.length;
  }
  get showAdditionalDetails(): boolean {
    return !!this.groups()[1]?.changes.length;
  }
  get showFreightInformation(): boolean {
    return !!this.groups()[2]?.changes.length;
  }

  /** This side's own part of the decision. */
  get own(): { id: number; status?: string } | undefined {
    const { amendmentData, amendmentRequestStatusData } = this.amendmentData();
    const own = amendmentData.previousValue[this.order_type() === 'PO' ? 'customerOrganizationId' : 'vendorOrganizationId'];
    return amendmentRequestStatusData.find(part => part.organizationId === own);
  }
  /** A decision is made once; then it is up to the other side. */
  get isDecided(): boolean {
    return (this.own?.status ?? 'Pending') !== 'Pending';
  }
  private decision(amendmentStatus: 'Approved' | 'Rejected') {
    return { input: { id: this.own?.id as number, amendmentStatus } };
  }

  async amendmentAccept(): Promise<void> {
    if (this.disableSubmitBtn()) return;
    this.disableSubmitBtn.set(true);
    this.isApproving.set(true);
    this.failure.set('');
    try {
      const answer = await this.waiting.answer(this.orders.amendmentUpdateStatus(this.decision('Approved')));
      if (answer !== undefined) await this.overlays.close({ isAmendmentAccepted: true });
    } catch (failure) {
      this.failure.set(serverMessage(failure));
      void this.util.presentToast(this.failure());
      // It is no longer the one to decide on, which the page of the order shows.
      if ((failure as { status?: number }).status === 409) await this.overlays.close();
    } finally {
      this.disableSubmitBtn.set(false);
      this.isApproving.set(false);
    }
  }
  async openAmendmentReject(): Promise<void> {
    if (this.disableSubmitBtn()) return;
    this.disableSubmitBtn.set(true);
    const { buyerStatus, sellerStatus } = this.orderData().order_data;
    const amendmentStatus = this.order_type() === 'PO' ? buyerStatus : sellerStatus;
    const data = { bodyValue: this.decision('Rejected'), amendmentStatus };
    const answer = await this.overlays.dialog<{ data?: unknown }>('OmsOrderRejectDialogComponent', data, { disableClose: true });
    this.disableSubmitBtn.set(false);
    if (answer?.data) await this.overlays.close({ isAmendmentRejected: true });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
