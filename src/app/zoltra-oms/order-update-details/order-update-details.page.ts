import { Component, inject, Input, type OnInit } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import type { OmsAmendmentRecord, OmsOrderDetail } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { type ChangeGroup, groupsOf } from './changes';

/** Shows a proposed change of an order beside what was agreed, and lets this side decide. */
@Component({
  selector: 'app-order-update-details',
  imports: [BaseModule, OutcomeComponent],
  templateUrl: './order-update-details.page.html',
  styleUrl: './order-update-details.page.scss',
})
export class OrderUpdateDetailsPage implements OnInit {
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  @Input() amendmentData!: OmsAmendmentRecord;
  @Input({ required: true }) orderData!: OmsOrderDetail;
  /** "PO" on the buyer's side. */
  @Input() order_type?: string;

  groups: ChangeGroup[] = [];
  disableSubmitBtn = false;
  isApproving = false;
  failure = '';
  readonly waiting = new PagePatience();

  ngOnInit(): void {
    const { previousValue, proposedValue } = this.amendmentData.amendmentData;
    this.groups = groupsOf(previousValue, proposedValue, this.orderData.order_data.currencyCode);
  }

  get showShipmentDetails(): boolean {
    return !!this.groups[0]?.changes.length;
  }
  get showAdditionalDetails(): boolean {
    return !!this.groups[1]?.changes.length;
  }
  get showFreightInformation(): boolean {
    return !!this.groups[2]?.changes.length;
  }

  /** This side's own part of the decision. */
  get own(): { id: number; status?: string } | undefined {
    const { amendmentData, amendmentRequestStatusData } = this.amendmentData;
    const own = amendmentData.previousValue[this.order_type === 'PO' ? 'customerOrganizationId' : 'vendorOrganizationId'];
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
    if (this.disableSubmitBtn) return;
    this.disableSubmitBtn = this.isApproving = true;
    this.failure = '';
    try {
      const answer = await this.waiting.answer(this.orders.amendmentUpdateStatus(this.decision('Approved')));
      if (answer !== undefined) await this.overlays.close({ isAmendmentAccepted: true });
    } catch (failure) {
      void this.util.presentToast((this.failure = serverMessage(failure)));
      // It is no longer the one to decide on, which the page of the order shows.
      if ((failure as { status?: number }).status === 409) await this.overlays.close();
    } finally {
      this.disableSubmitBtn = this.isApproving = false;
    }
  }
  async openAmendmentReject(): Promise<void> {
    if (this.disableSubmitBtn) return;
    this.disableSubmitBtn = true;
    const { buyerStatus, sellerStatus } = this.orderData.order_data;
    const amendmentStatus = this.order_type === 'PO' ? buyerStatus : sellerStatus;
    const data = { bodyValue: this.decision('Rejected'), amendmentStatus };
    const answer = await this.overlays.dialog<{ data?: unknown }>('OmsOrderRejectDialogComponent', data, { disableClose: true });
    this.disableSubmitBtn = false;
    if (answer?.data) await this.overlays.close({ isAmendmentRejected: true });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
