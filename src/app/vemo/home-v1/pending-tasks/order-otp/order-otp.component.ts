import { Component, inject } from '@angular/core';
import { forkJoin, map } from 'rxjs';
import { Dialog } from '@app/core/dialog';
import { Loaded } from '@app/core/loaded';
import { sumText, wholeSumsOf } from '@app/core/money';
import { translate } from '@app/core/words';
import type { DocumentState } from '@app/records/lists';
import type { BulkApprovalRequest, OrderDocumentRecord } from '@app/records/orders';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { RetryComponent } from '@app/ui/retry.component';
import { TextComponent } from '@app/ui/text.component';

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
  imports: [BaseModule, CodeDialogComponent, RetryComponent, TextComponent],
  templateUrl: './order-otp.component.html',
  styleUrl: './order-otp.component.scss',
})
export class OrderOtpComponent {
  private readonly web = inject(WebService);
  readonly dialog = new Dialog<OrderAnswer>();
  readonly data = this.dialog.data;

  readonly isApproval = this.data.actionType === 'Accepted';
  readonly title = this.titleFor(this.data.selectedOrders.length);
  readonly sums = wholeSumsOf(this.data.selectedOrders.map(({ grandTotal: amount, currencyCode: currency }) => ({ amount, currency })));
  /** Only sales orders are answered together. */
  private readonly customers = [...new Set(this.data.selectedOrders.map(order => order.customerOrganizationName).filter(Boolean))];
  /** Each of them, so that none is answered unread. */
  readonly facts = this.data.selectedOrders.map((order, _, { length }) => {
    const { docNumber, products, grandTotal: amount = NaN, currencyCode: currency = '', customerOrganizationName: customer } = order;
    const sum = length > 1 && sumText({ amount, currency });
    return {
      label: [docNumber, this.customers.length > 1 && customer].filter(Boolean).join(' · '),
      value: [products?.map(({ itemName }) => itemName).join(' + '), sum].filter(Boolean).join(' · '),
    };
  });
  /** The text that was read is the one that counts. */
  readonly terms = new Loaded(
    () =>
      forkJoin({
        orderConsent: this.web.getOrderConsentApi('order-consent'),
        statusValue: this.web.omsOrderDocStatusList({ skip: 0, limit: 50, type: 'Order' }),
      }).pipe(
        map(({ orderConsent, statusValue }) => {
          const state = statusValue.find(({ stateName }) => stateName === this.data.actionType);
          return state && { state, text: orderConsent.value?.docscript };
        }),
      ),
    { once: true },
  );

  private titleFor(count: number): string {
    if (count === 1) return translate(this.isApproval ? 'approve-one-order' : 'reject-one-order');
    return translate(this.isApproval ? 'approve-count-orders' : 'reject-count-orders', { count });
  }
  /** Several customers stand beside their orders. */
  get whom(): string {
    const [name, another] = this.customers;
    return name && !another ? translate('You sell to {name}', { name }) : '';
  }

  /** The text of the service is about what a lender may pay for a buyer. */
  get isBuyer(): boolean {
    return this.data.selectedOrders.some(order => this.isPurchase(order));
  }

  /** One code counts for all the orders. */
  readonly resendOTP = () => {
    const { triggeredEmailId: deliveredTo, selectedOrders } = this.data;
    const { orderId } = selectedOrders[0];
    return this.web.orderOtpTrigger({ otpChannel: 'Phone', deliveredTo, actionType: 'Order Approved', orderId });
  };
  readonly submitOtpDetails = (otp: string) => this.web.bulkApproval(this.request(this.terms.value()!.state, otp));

  private isPurchase({ customerDetails }: OrderDocumentRecord): boolean {
    return customerDetails?.customerEmail === this.data.triggeredEmailId;
  }
  private request({ stateName: status, stateKey: status_key, stateCode: status_code }: DocumentState, otp: string): BulkApprovalRequest {
    const { actionType: action, selectedOrders } = this.data;
    return {
      otp: this.isApproval ? Number(otp) : null,
      action,
      orders: selectedOrders.map(order => ({
        orderId: order.orderId,
        payload: {
          input: {
            // The business's own copy.
            id: String((this.isPurchase(order) ? order.purchaseOrderId : order.saleOrderId) ?? ''),
            status,
            status_key,
            status_code,
            orderId: null,
            consentId: order.consentId,
            isPgEnabled: false,
            customer_organization_id: order.customerDetails?.customerOrganizationId,
            orderCategory: order.orderCategory,
            skipOTPValidation: true,
          },
          crmData: {},
        },
      })),
    };
  }

  handleToCancel(isUnknown: boolean): void {
    this.dialog.close(isUnknown ? 'unknown' : false);
  }
}
