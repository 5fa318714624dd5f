import { Component, inject } from '@angular/core';
import { forkJoin, map } from 'rxjs';
import { Dialog } from '@app/core/dialog';
import { LoadedRecord } from '@app/core/loaded-record';
import { sumText, completeSumsOf } from '@app/core/money';
import { translate } from '@app/core/words';
import type { DocumentState } from '@app/records/lists';
import type { BulkApprovalRequest, OrderDocumentRecord } from '@app/records/orders';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { RetryComponent } from '@app/ui/retry.component';
import { TextComponent } from '@app/ui/text.component';

export interface OrderDecision {
  /** The email address that the user has signed in with. The code goes to the phone number of that account. */
  triggeredEmailId: string;
  /** The decision about the orders. Only an approval needs a code. */
  actionType: 'Accepted' | 'Rejected';
  selectedOrders: OrderDocumentRecord[];
}

/**
 * Approves or rejects several orders at once. Closes with the response, with "unknown" if the response was lost, or with false if the user
 * has cancelled.
 */
@Component({
  selector: 'app-order-otp',
  imports: [BaseModule, CodeDialogComponent, RetryComponent, TextComponent],
  templateUrl: './order-otp.component.html',
  styleUrl: './order-otp.component.scss',
})
export class OrderOtpComponent {
  private readonly web = inject(WebService);
  readonly dialog = new Dialog<OrderDecision>();
  readonly data = this.dialog.data;

  readonly isApproval = this.data.actionType === 'Accepted';
  readonly title = this.titleFor(this.data.selectedOrders.length);
  readonly sums = completeSumsOf(this.data.selectedOrders.map(({ grandTotal: amount, currencyCode: currency }) => ({ amount, currency })));
  private readonly customers = [...new Set(this.data.selectedOrders.map(order => order.customerOrganizationName).filter(Boolean))];
  /** One line for each order, so that the user sees all of them before deciding. */
  readonly facts = this.data.selectedOrders.map(order => {
    // A single sum or customer already shows above the list.
    const hasSeveralCustomers = this.customers.length > 1;
    const hasSeveralOrders = this.data.selectedOrders.length > 1;
    const goods = order.products?.map(({ itemName }) => itemName).join(' + ');
    const sum = sumText({ amount: order.grandTotal ?? NaN, currency: order.currencyCode ?? '' });
    return {
      label: [order.docNumber, hasSeveralCustomers && order.customerOrganizationName].filter(Boolean).join(' · '),
      value: [goods, hasSeveralOrders && sum].filter(Boolean).join(' · '),
    };
  });
  /** Loads only once, so that the user accepts exactly the text that they have read. */
  readonly terms = new LoadedRecord(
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
  /** Names the customer. Empty for several, since each order then names its own. */
  get customerText(): string {
    const [name, another] = this.customers;
    return name && !another ? translate('You sell to {name}', { name }) : '';
  }

  /** The consent text from the server is about a lender paying for the buyer, so only buyers see it. */
  get isBuyer(): boolean {
    return this.data.selectedOrders.some(order => this.isPurchase(order));
  }

  /** Sends one code for all the orders. */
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
            // Each side has its own copy of an order. This is the id of the business's copy.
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
