import { Injectable } from '@angular/core';
import { BackEnd, bases } from '@app/core/back-end';
import type { Data } from '@app/records/app';
import type { Page } from '@app/records/lists';
import type { OrderAmendmentRecord, OrderDocumentRecord, OrderListQuery } from '@app/records/orders';

const { omsBaseUrl } = bases;

/** The documents that need an action from the business: new ones, closures to confirm, payments to check. */
export const WAITING_DOCUMENTS = {
  documentStatus: ['Initialized', 'Closure Pending', 'Payment Pending'],
  documentType: ['SO', 'PO', 'Invoice', 'Bill of Supply', 'Invoice Debit Note', 'Bill', 'Bill Credit Note'],
};

/** Orders of goods ("trade agreements") and the documents that follow from them: invoices, bills, credit and debit notes. */
@Injectable({ providedIn: 'root' })
export class TpaService extends BackEnd {
  readonly getOrderList = (filter?: OrderListQuery | null) =>
    this.get<Page<OrderDocumentRecord>>(omsBaseUrl, '/order/get-order-list', filter ?? {});
  readonly tpaStatusConfig = (key: string) => this.systemConfig<OrderListQuery>(key);
  readonly openAmendmentList = () => this.getOnce<Data<OrderAmendmentRecord[]>>(omsBaseUrl, '/order/amendment/organization');
  readonly trackShipmentBanner = () => this.get<unknown>(omsBaseUrl, '/shipment/orgId');
}
