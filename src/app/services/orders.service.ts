import { Injectable } from '@angular/core';
import { map } from 'rxjs';
import { withoutEmptyTexts, path, pick, type Query } from '@app/core/address';
import { BackEnd, bases } from '@app/core/back-end';
import type { ConsentStatus, Data, WorkflowRunRequest } from '@app/records/app';
import type { DocumentState, ListQuery, Page, Paging, PaymentMode, Port } from '@app/records/lists';
import type * as orders from '@app/records/orders';
import type * as services from '@app/records/services';
import type { VerificationDocument } from '@app/records/verification';
import { normalizeAmendment, normalizeOrder, normalizePayment, normalizePayments, normalizeShipments } from './normalize-order';
import { normalizeCoupons, normalizeQuotation, normalizeQuotes, normalizeRequest } from './normalize-requests';

const { baseurl, social_network_base_url, omsBaseUrl } = bases;

/** Orders with their payments and parties, and the services that the platform arranges for a trade. */
@Injectable({ providedIn: 'root' })
export class OrdersService extends BackEnd {
  // Orders

  readonly omsMyOrderList = (filter: orders.OmsOrderQuery) =>
    this.get<Page<orders.OmsOrderRecord>>(
      omsBaseUrl,
      '/order/get-order-list',
      pick(filter, 'skip', 'limit', 'order_status', 'payment_status', 'request_payment_guarentee', 'productKey'),
    );
  readonly omsMyOrderFilter = (filter: Paging & { type: 'sale-order' | 'payment' }) =>
    this.get<{ _id: string; stateName: string }[]>(omsBaseUrl, '/order/filter-statuses', filter);
  readonly omsPurchaseOrderDetail = (documentId: number | string) =>
    this.getRecord<orders.OmsOrderResponse>(omsBaseUrl, path`/order/purchase-orders/${documentId}`).pipe(map(normalizeOrder));
  readonly omsSaleOrderDetail = (documentId: number | string) =>
    this.getRecord<orders.OmsOrderResponse>(omsBaseUrl, path`/order/sale-orders/${documentId}`).pipe(map(normalizeOrder));
  /** The shipping documents of any order, not only of one for transport. */
  readonly logisticsOrderDetail = (orderNumber: number | string) =>
    this.get<Data<orders.LogisticsOrder>>(omsBaseUrl, path`/order/logistics-orders/${orderNumber}`).pipe(
      map(({ data }) => ({ data: normalizeShipments(data) })),
    );
  /** Creates the order that follows from an accepted proposal or quotation. */
  readonly createOrder = (order: orders.FollowingOrderBody) => this.post<{ order: orders.PlacedOrder }>(omsBaseUrl, '/order', order);
  /** Creates the order of the order form, confirmed by a one-time code. */
  readonly createOmsOrder = (
    order: orders.OmsOrderBody & { otp: string; otpChannel: 'Phone'; deliveredTo: string; actionType: 'Order Initiation' },
  ) => this.runAsUser<Data<{ vemo_order: { purchaseOrderId: number; saleOrderId: number } }>>('vemo-create-order', { input: order });
  readonly downloadOrder = (orderId: number) => this.http.get(omsBaseUrl + path`/order/pdf-files/${orderId}`, { responseType: 'blob' });
  readonly postOrderReminder = (reminder: { orderId: number; notificationType: string }) =>
    this.post<{ message: string }>(omsBaseUrl, '/order/reminders', reminder);
  readonly riseDispute = (body: WorkflowRunRequest<{ orderId: number; providerName: 'vemo' }>) =>
    this.runAsUser('vemo-raise-dispute', body);
  readonly getSellerLoanOrders = () => this.get<{ loans: orders.SellerLoanOrder[] }>(omsBaseUrl, '/order/seller-loans');

  // States of an order

  readonly omsOrderDocStatusList = (filter: Paging & { type: 'Order' }) =>
    this.get<DocumentState[]>(omsBaseUrl, '/order/document-statuses', filter);
  readonly omsUpdatePurchaseOrderStatus = (update: orders.OmsStatusUpdateRequest) =>
    this.updateStatus('vemo-update-purchase-document-status', update);
  readonly omsUpdateSaleOrderStatus = (update: orders.OmsStatusUpdateRequest) =>
    this.updateStatus('vemo-update-sales-document-status', update);
  readonly getAmendment = (amendmentId: number | string) =>
    this.get<orders.OmsAmendmentRecord>(omsBaseUrl, path`/order/amendment-records/${amendmentId}`).pipe(map(normalizeAmendment));
  readonly amendmentUpdateStatus = (body: WorkflowRunRequest<{ id: number; amendmentStatus: 'Approved' | 'Rejected' }>) =>
    this.runAsUser<Data<unknown>>('vemo-update-amendment-status', body);

  // Documents of an order

  readonly getOrderDocuments = (orderId: number) => this.get<orders.OrderDocument[]>(omsBaseUrl, path`/order/documents/${orderId}`);
  readonly omsDetailDocUpload = (orderId: number, document: orders.OrderDocumentBody) =>
    this.post(omsBaseUrl, path`/order/documents/${orderId}`, document);

  // Payments

  readonly getPaymentModes = (tag?: 'Order') => this.get<PaymentMode[]>(omsBaseUrl, '/payment-modes', { tag });
  readonly getOrderPayments = (orderId: number) =>
    this.get<Data<orders.OrderPayment[]>>(omsBaseUrl, path`/order/payments/${orderId}`, { start: 0, size: 10 }).pipe(
      map(({ data }) => ({ data: normalizePayments(data) })),
    );
  readonly recordPaymentMade = (payment: orders.OrderPaymentRecord) => this.post(omsBaseUrl, '/payment-made', payment);
  /** For a gateway payment, the response contains the order at the gateway. */
  readonly recordPaymentReceived = (payment: orders.OrderPaymentRecord | orders.GatewayPaymentBody, headers?: Record<string, string>) =>
    this.post<orders.GatewayPayment>(omsBaseUrl, '/payment-received', payment, headers);
  readonly paymentMadeDetail = (id: number | string) =>
    this.getRecord<orders.PaymentReceivedRecord>(omsBaseUrl, path`/payment-made/${id}`).pipe(map(normalizePayment));
  readonly paymentReceivedDetail = (id: number | string) =>
    this.getRecord<orders.PaymentReceivedRecord>(omsBaseUrl, path`/payment-received/${id}`).pipe(map(normalizePayment));
  readonly transactionUpdateStatus = (status: orders.PaymentStatusBody) => this.patch(omsBaseUrl, '/payment-statuses', status);

  // Buyers and sellers

  readonly omsBusinessList = (filter: ListQuery & { businessMode: 'connection' | 'others'; orderType: 'buy' | 'sell' }) =>
    this.counterparties('/businesses', filter);
  readonly omsGetCustomerList = (filter: ListQuery) => this.counterparties('/businesses/customers', filter);
  /** Pages are counted from 1. */
  readonly omsGetVendorList = (filter: { pageNumber: number; pageSize: number; search: string }) =>
    this.counterparties('/businesses/vendors', filter);
  readonly getCustomerList = (filter: ListQuery) => this.get<Page<services.CustomerRecord>>(omsBaseUrl, '/customers', filter);
  readonly addNewCustomer = (customer: services.CustomerBody) => this.post<services.CustomerRecord>(omsBaseUrl, '/customers', customer);

  // Services for a trade

  /** `near`: countries; the ports of their region come first. */
  readonly getPort = (filter: ListQuery & { tag?: 'SEA' | 'AIR'; country?: string[]; near?: string[] }) =>
    this.get<Page<Port>>(
      social_network_base_url,
      '/port/get-list',
      withoutEmptyTexts(pick(filter, 'skip', 'limit', 'tag', 'search', 'country', 'near')),
    );
  readonly getservicesList = (type: 'service-request') =>
    this.get<services.ServiceDefinitionRecord[]>(social_network_base_url, '/dynamic-forms/services', { type });
  readonly serviceConfig = (part: Paging) =>
    this.get<services.ServiceDefinitionRecord[]>(social_network_base_url, '/dynamic-forms/service-configs', part);
  /** Only for the id of a service's form, with which an order names the service. The app has the forms themselves. */
  readonly getfieldConfiguration = (key: string) => this.formFields(key);
  readonly getServiceList = (filter: Paging & { organization_id: string; type: string }) =>
    this.get<Page<services.ServiceRequestRecord>>(
      social_network_base_url,
      '/dynamic-forms/get-admin-service-requests',
      pick(filter, 'organization_id', 'type', 'skip', 'limit'),
    ).pipe(map(page => ({ ...page, data: (page.data ?? []).map(normalizeRequest) })));
  readonly createServiceRequest = (request: services.ServiceRequestBody) =>
    this.post<services.ServiceRequestRecord>(social_network_base_url, '/dynamic-forms/service-requests', request);
  /** Works for requests of every service, not only for transport. */
  readonly getFreightForwardDetail = (requestId: string) =>
    this.getRecord<Data<services.ServiceRequestRecord>>(social_network_base_url, path`/dynamic-forms/service-requests/${requestId}`).pipe(
      map(({ data }) => ({ data: normalizeRequest(data) })),
    );

  // Quotes for a service, and booking one

  /** The booked quote first, then the cheapest. */
  readonly getQuotationList = (requestId: string, part: Paging) =>
    this.get<{ services: services.ServiceQuoteRecord[]; count: number }>(
      social_network_base_url,
      path`/dynamic-forms/request-quotations/${requestId}`,
      part,
    ).pipe(map(page => ({ ...page, services: normalizeQuotes(page.services) })));
  readonly getQuotationDetail = (quotationId: string) =>
    this.getRecord<services.ServiceQuotation>(social_network_base_url, path`/dynamic-forms/quotations/${quotationId}`).pipe(
      map(normalizeQuotation),
    );
  readonly getSummaryDetail = (quotationId: string) =>
    this.get<services.ServiceQuotation>(social_network_base_url, path`/dynamic-forms/quotation-summaries/${quotationId}`).pipe(
      map(normalizeQuotation),
    );
  readonly bookQuotation = (quotationId: string, bid: { bid_id: string; coupon_id: string | null }) =>
    this.post<services.Booking>(social_network_base_url, path`/dynamic-forms/quotation-bookings/${quotationId}`, bid);
  readonly payBooking = (paymentOrderId: string, payment: { payment_data: object; coupon_id: string | null }) =>
    this.post(social_network_base_url, path`/dynamic-forms/booking-payments/${paymentOrderId}`, payment);
  readonly getVendorDetail = (vendorId: string) => this.getRecord<Data<services.Vendor>>(omsBaseUrl, path`/vendors/${vendorId}`);
  readonly getCouponList = (part: Paging) =>
    this.get<Data<services.CouponRecord[]>>(omsBaseUrl, '/coupons', part).pipe(map(({ data }) => ({ data: normalizeCoupons(data) })));
  /** An invalid code is not an error: the response has `isValid: false`. */
  readonly applyCouponCode = (check: { coupon_code: string; quotation_id: string }) =>
    this.post<{ isValid: boolean }>(omsBaseUrl, '/coupons/checks', check);

  // Transport prices

  readonly getFFServiceList = (lane: Paging & { from: string; to: string; product?: string; container: string }) =>
    this.get<{ filtered_data: services.FreightPriceRecord[] }>(social_network_base_url, '/dynamic-forms/freight-prices', lane);
  readonly triggerTellUsMailFFList = (lane: { origin_port: string; destination_port: string; container_type: string }) =>
    this.post(social_network_base_url, '/dynamic-forms/freight-enquiries', lane);
  readonly FFMailIndividualPrice = (priceId: string) =>
    this.post(social_network_base_url, path`/dynamic-forms/freight-call-backs/${priceId}`);

  // Configuration, terms, proofs

  /** Reads any setting, not only how much of a booking is paid in advance. */
  readonly getAdvanceAmount = <T = number>(key: string) => this.systemConfig<T>(key);
  readonly saveTermsCondition = (consent: {
    document_version: ConsentStatus['current_available_version'];
    document_name: 'Terms and condition';
    approval_status: 'Approved';
  }) => this.post(baseurl, '/consents', consent);
  readonly uploadDocs = (proof: VerificationDocument) => this.post(social_network_base_url, '/kyc-request/proof-documents', proof);

  private counterparties(at: string, filter: Query) {
    return this.get<Page<orders.Counterparty>>(omsBaseUrl, at, filter);
  }
  /** The two services that change an order's status expect the order's fields at the top level; `input` holds only the consent. */
  private updateStatus(service: string, update: orders.OmsStatusUpdateRequest) {
    const isConsentUpdate = update.actionType?.includes('Closure');
    return this.runAsUser<orders.OrderStatusResponse>(service, { ...update, input: { ...update.input, isConsentUpdate } });
  }
  private runAsUser<T>(service: string, body: object) {
    return this.run<T>(service, body, { headers: { 'x-tq-system-user-id': this.user_id } });
  }
}
