import { type AfterViewInit, Component, inject, type OnDestroy, type OnInit, ViewChild } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { forkJoin, type Subscription } from 'rxjs';
import { countDown } from '@app/core/countdown';
import { Patience } from '@app/core/patience';
import { failureMessage, isDropped } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { ConsentDocument } from '@app/records/app';
import type { DocumentState } from '@app/records/lists';
import type { BulkApprovalRequest, OrderDocumentRecord } from '@app/records/orders';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { CodeFieldComponent } from '@app/ui/code-field.component';

const WAIT = 30_000;

export interface OrderAnswer {
  /** The address under which the user has signed in; the code goes to the phone behind it. */
  triggeredEmailId: string;
  /** What becomes of the orders. Only an approval takes a code. */
  actionType: 'Accepted' | 'Rejected';
  selectedOrders: OrderDocumentRecord[];
}

/**
 * Answers several orders at once. Closes with the service's answer, with "unknown" when that was lost on its way, or with
 * nothing when it was put off.
 */
@Component({
  selector: 'app-order-otp',
  standalone: false,
  templateUrl: './order-otp.component.html',
  styleUrl: './order-otp.component.scss',
})
export class OrderOtpComponent implements OnInit, AfterViewInit, OnDestroy {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly dialog = inject<MatDialogRef<OrderOtpComponent, object | 'unknown' | false>>(MatDialogRef);
  readonly data = inject<OrderAnswer>(MAT_DIALOG_DATA);

  @ViewChild(CodeFieldComponent) private readonly code?: CodeFieldComponent;

  readonly isApproval = this.data.actionType === 'Accepted';
  readonly title = this.titleFor(this.data.selectedOrders.length);
  readonly waiting = new Patience();
  orderConsent?: { value: ConsentDocument };
  statusValue: DocumentState[] = [];
  hasFailed = false;
  otp = '';
  wrong = '';
  btnDisabled = false;
  /** The orders may have been answered without our hearing of it. */
  private isUnknown = false;
  /** How long until a new code may be asked for. */
  timeLeft = '';
  private endCountdown?: () => void;
  private loading?: Subscription;

  ngOnInit(): void {
    if (this.isApproval) void this.resendOTP();
    this.load();
  }
  ngAfterViewInit(): void {
    this.code?.focus();
  }
  ngOnDestroy(): void {
    this.endCountdown?.();
    this.loading?.unsubscribe();
    this.waiting.leave();
  }

  private titleFor(count: number): string {
    if (count === 1) return translate(this.isApproval ? 'approve-one-order' : 'reject-one-order');
    return translate(this.isApproval ? 'approve-count-orders' : 'reject-count-orders', { count });
  }

  /** Nobody agrees to what he can't read, and the service wants the new state by its name and number. */
  load(): void {
    this.hasFailed = false;
    const states = this.web.omsOrderDocStatusList({ skip: 0, limit: 50, type: 'Order' });
    this.loading = forkJoin([this.web.getOrderConsentApi('order-consent'), states]).subscribe({
      next: ([consent, list]) => {
        this.orderConsent = consent;
        this.statusValue = list;
        this.hasFailed = !this.state;
      },
      error: () => (this.hasFailed = true),
    });
  }
  get state(): DocumentState | undefined {
    return this.statusValue.find(state => state.stateName === this.data.actionType);
  }

  onOtpChange(otp: string): void {
    this.otp = otp;
    this.wrong = '';
  }
  showTimer(): void {
    this.endCountdown?.();
    this.endCountdown = countDown(Date.now() + WAIT, left => (this.timeLeft = left));
  }
  /** One code counts for all the orders. */
  async resendOTP(): Promise<void> {
    const { triggeredEmailId: deliveredTo, selectedOrders } = this.data;
    const { orderId } = selectedOrders[0];
    this.showTimer();
    try {
      const request = { otpChannel: 'Phone', deliveredTo, actionType: 'Order Approved', orderId } as const;
      if ((await this.waiting.answer(this.web.orderOtpTrigger(request))) === undefined) return;
      this.showTimer();
      void this.util.presentToast(translate('Otp sent successfully'));
    } catch (failure) {
      this.endCountdown?.();
      this.timeLeft = '';
      void this.util.presentToast(failureMessage(failure));
    }
  }

  async submitOtpDetails(): Promise<void> {
    const { state } = this;
    if (!state || this.btnDisabled) return;
    if (this.isApproval && this.otp.length !== 4) return this.refuse(translate('Enter Valid OTP'));
    // Closed now, the dialog would keep from the page what has become of the orders.
    this.btnDisabled = this.dialog.disableClose = true;
    this.wrong = '';
    try {
      const answer = await this.waiting.answer(this.web.bulkApproval(this.request(state)));
      if (answer) this.dialog.close(answer);
    } catch (failure) {
      this.isUnknown ||= isDropped(failure);
      this.btnDisabled = false;
      this.dialog.disableClose = this.isUnknown;
      this.refuse(failureMessage(failure));
    }
  }
  private refuse(text: string): void {
    this.wrong = text;
    void this.util.presentToast(text);
  }

  private request({ stateName: status, stateKey: status_key, stateCode: status_code }: DocumentState): BulkApprovalRequest {
    const { actionType: action, triggeredEmailId, selectedOrders } = this.data;
    return {
      otp: this.isApproval ? Number(this.otp) : null,
      action,
      orders: selectedOrders.map(({ orderId, purchaseOrderId, saleOrderId, consentId, orderCategory, customerDetails }) => ({
        orderId,
        payload: {
          input: {
            id: String((customerDetails?.customerEmail === triggeredEmailId ? purchaseOrderId : saleOrderId) ?? ''),
            status,
            status_key,
            status_code,
            orderId: null,
            consentId,
            isPgEnabled: false,
            customer_organization_id: customerDetails?.customerOrganizationId,
            orderCategory,
            skipOTPValidation: true,
          },
          crmData: {},
        },
      })),
    };
  }

  handleToCancel(): void {
    this.dialog.close(this.isUnknown ? 'unknown' : false);
  }
}
