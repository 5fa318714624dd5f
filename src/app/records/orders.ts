import type { Choice, City, Country, Port, State } from './lists';
import type { Media, Organization, Phone, Tier } from './people';

export type TradeType = 'Buy' | 'Sell';

/** The buyer and the seller of an order, and when it was placed. */
export interface OrderParties {
  customerOrganizationId: string;
  vendorOrganizationId: string;
  customerOrganizationName?: string;
  vendorOrganizationName?: string;
  createdAt?: string;
}

/** An order in a list. It has two documents: the buyer's copy and the seller's copy. */
export interface OmsOrderRecord extends OrderParties {
  id: number;
  docNumber?: string;
  tradeType: TradeType;
  /** "logistics", or a trade of goods. */
  productKey?: string;
  puchase_order?: { id: number };
  sale_order?: { id: number };
  buyerStatus: string;
  sellerStatus: string;
  paymentStatusName?: string;
  grandTotal?: number;
  currencyCode?: string;
  products?: SoldGoods[];
}

export interface SoldGoods {
  itemName: string;
  quantity?: number;
  unitCode?: string | null;
}

export interface OrderParty {
  _id?: string;
  business_name?: string;
  system_user_id?: string;
  organization_id: Pick<Organization, '_id'> & Partial<Organization>;
}

export interface OrderLine {
  itemSourceId: string;
  itemSourceType: string;
  itemName: string;
  itemDescription?: string;
  quantity: number;
  unitName?: string;
  unitCode: string;
  rate: number;
  amount: number;
  amountWithTax: number;
}

export interface OrderData {
  id: number;
  docNumber: string;
  referenceNumber: string;
  tradeType: TradeType;
  buyerStatus: string;
  sellerStatus: string;
  consentId?: string;
  /** Missing when it is unknown, like `paymentDueAmount`. */
  grandTotal?: number;
  currencyCode: string;
  paymentDueDate?: string;
  /** The due day of the next part, if the rest is due later. */
  partDueDate?: string;
  paymentDueAmount?: number;
  paymentStatusName?: string;
  amendmentId?: string;
}

/** Something that the buyer or the seller has done to an order. */
export interface OrderStep {
  action:
    | 'created'
    | 'accepted'
    | 'rejected'
    | 'withdrawn'
    | 'cancelled'
    | 'closing'
    | 'kept'
    | 'closed'
    | 'changed'
    | 'unchanged'
    | 'debited'
    | 'undebited'
    | 'arrived'
    | 'delivered';
  organizationId: string;
  at?: string;
}

interface OrderTerms {
  order_type?: Choice;
  quality_description?: string;
  payment_terms?: string;
  /** Only on orders that were placed from a proposal or a quotation. Covers more than the payment. */
  terms_and_cond?: string;
}

/** How the goods travel. `port_of_destination` and `destination_of_country` are, despite their names, where the goods are loaded. */
export interface OrderShipping {
  mode_of_shipment?: Choice;
  port_of_destination?: Port[];
  destination_of_country?: Country[];
  port_of_arrival?: Port[];
  destination_of_arrival?: Country[];
  /** The last day on which the seller may send the goods. */
  expected_ship_date?: string | null;
  expected_date_of_arrival?: string | null;
  incoterms?: Choice;
  requiredDocuments?: string[];
  other_description?: string;
}

/** A new order, as the form passes it to the dialog that confirms it with a one-time code. */
export interface OmsOrderBody extends BuyerExtras {
  tradeType: TradeType;
  /** The other business. An order that follows from a proposal may leave it out. */
  organization_id?: string;
  profile_id?: string;
  rfq_id?: string;
  proposal_id?: string;
  importer_or_exporter_details: {
    business_email?: string;
    company_name: string;
    phone_number?: Phone;
    address_line_one: string;
    address_line_two: string;
    country: Country;
    state?: State;
    city?: City;
    zip_code: string;
  };
  order_details: OrderTerms;
  itemDocuments: OrderLine[];
  grandTotal: number;
  currencyCode: string;
  paymentDueDate?: string;
  shipping_details: OrderShipping;
  requestPaymentGuarentee: boolean;
  /** Only on a guaranteed order: the buyer's consent, and the loan product behind the order. */
  input?: OrderConsent;
  loanProductId?: number;
  loanProduct?: string;
}

/** The fields that only the short order form has. */
export type BuyerExtras = Partial<Pick<FollowingOrderBody, 'importer_ie_number' | 'importer_phone_number' | 'service'>>;

export interface OrderConsent {
  user_id?: string;
  document_name?: string;
  document_type?: string;
  document_version?: string;
  document_script?: string;
  approval_status?: string;
}

/** The fields that only orders for the transport of goods have. */
export interface OrderTransport {
  orderCategory?: string;
  consigneeName?: string;
  AWBIssueType?: string;
  cargoReadyDate?: string;
  cargoType?: string;
  cargoValue?: number;
  BLType?: string;
  BLIssueType?: string;
  BLCount?: number;
  containerCount?: number;
}

/** An order, as the buyer's or the seller's copy shows it. */
export interface OmsOrderDetail extends OrderParties, OrderTransport {
  id: number;
  orderId: number;
  requestPaymentGuarentee?: boolean;
  currencyCode: string;
  paymentStatusName?: string;
  customer_data: OrderParty;
  vendor_data: OrderParty;
  order_data: OrderData;
  itemDocuments?: OrderLine[];
  order_details?: OrderTerms;
  shipping_details?: OrderShipping;
  /** The proposal or quotation that the order was placed from. Missing when the buyer filled in the order form. */
  proposalId?: string;
  /** The enquiry that the order was placed from, if it is open again. */
  enquiryId?: string;
  steps?: OrderStep[];
  payments?: OrderPayment[];
  /** The amount that the seller wants to add to the invoice, as long as the buyer hasn't agreed to it. */
  debitNote?: { reason?: string; amount: number };
  /** The user's own freight request for these goods, or the booking of the other side if only that side has booked the freight. */
  freight?: OrderFreight;
  /** The id of the delivery note with which the buyer confirms the delivery. */
  deliveryNote?: number | string;
  /** The page where the buyer can order again. Set when the order came to nothing but its proposal is still valid. */
  orderAgain?: string;
  /** A carrier has the goods. */
  hasLeft?: boolean;
  /** The user's business has reviewed the other one. */
  isReviewed?: boolean;
}

/** The freight request of an order, and its outcome. */
export interface OrderFreight {
  /** Missing on the other side's request, which the user can't open. */
  _id?: string;
  request_status: string;
  end_date?: string;
  /** How many forwarders have answered. */
  quotes: number;
  /** The forwarder that carries the goods, once the freight is booked. */
  vendor?: string;
}

/** Who raised the dispute, and when. */
export interface OrderDispute {
  by?: string;
  at?: string;
}

export interface OmsOrderResponse {
  data: OmsOrderDetail;
  /** Present while a dispute is open. */
  dispute?: OrderDispute | null;
}

export type OmsOrderQuery = {
  skip: number;
  limit: number;
  order_status: string;
  payment_status: string;
  request_payment_guarentee: boolean;
  productKey?: string;
};

export interface OmsStatusUpdateRequest {
  id: string;
  status: string;
  status_key: string;
  status_code: number;
  orderId: string | null;
  consentId?: string;
  isPgEnabled: boolean;
  customer_organization_id?: string;
  actionType?: string;
  /** The one-time code, when the update is confirmed with one. */
  otp?: string;
  otpChannel?: 'Phone';
  deliveredTo?: string;
  input?: OrderConsent & { isConsentUpdate?: boolean };
}

/** The buyer's or the seller's copy, in the response to a status update. */
export interface OrderOutcome {
  order?: { docNumber: string };
  createdAt?: string;
  grandTotal?: number;
  currencyCode?: string;
  customer_data?: string;
  vendor_data?: string;
}

export interface OrderStatusResponse {
  saleOrderId?: number;
  purchaseOrderId?: number;
  saleOrder?: OrderOutcome;
  purchaseOrder?: OrderOutcome;
  /** Only after a closure. */
  order?: {
    docNumber: string;
    tradeType: TradeType;
    customerOrganizationId: string;
    vendorOrganizationId: string;
    customer_data?: { organization_id: { organization_name?: string } };
    vendor_data?: { organization_id: { organization_name?: string } };
    createdAt: string;
    grandTotal?: number;
    currencyCode: string;
    purchaseOrderId?: number;
    saleOrderId?: number;
  };
}

export interface OmsOtpRequest {
  otpChannel: 'Phone';
  deliveredTo: string;
  actionType?: 'Order Initiation' | 'Order Approved' | 'Order Closure' | 'Closure Initiation' | 'Delivery';
  /** Absent for a new order. */
  orderId?: string | number;
}

export interface OrderDocument {
  documentType: string;
  mediaUrl: string;
  mediaId?: string;
  visibility?: string;
}

export interface OrderDocumentBody {
  orderId: number;
  documentType: string;
  mediaUrl: string;
  mediaId: string;
  status: 'Accepted';
}

/** The shipping documents of any order, not only of one for transport. */
export interface LogisticsOrder {
  docNumber: string;
  convertedFrom?: { shipmentSchedulesRecords?: ShipmentSchedule[] }[];
  orderValues?: { orderDocuments?: OrderDocument[] };
}

interface ShipmentSchedule {
  shipping_details?: OrderShipping;
  shipmentDocuments?: ShipmentDocument[];
}

/** A document that travels with the goods. */
export interface ShipmentDocument {
  id: number;
  documentType: string;
  documentStatus: string;
  mediaUrl: string;
  userVisibility: boolean;
}

/** The values of an order that an amendment can change, under the names that amendments use. */
export interface OrderValues extends OrderTransport, Partial<OrderParties> {
  placeOfDischarge?: string;
  departureDate?: string | null;
  shipmentExpectedArrivalDate?: string | null;
  shipmentIncoTermsName?: string;
  paymentTerms?: string;
  paymentDueDate?: string;
  packagesCount?: number;
  stuffingType?: string;
  truckType?: string;
  truckCount?: number;
  additionalStopsLocation?: unknown;
  airline?: string;
  carrier?: string;
  carrierType?: string;
  directVessel?: boolean;
}

export interface OmsAmendmentRecord {
  id?: number;
  amendmentData: { previousValue: OrderValues; proposedValue: OrderValues };
  amendmentRequestStatusData: AmendmentDecision[];
}
/** The response of one side to an amendment. */
export interface AmendmentDecision {
  id: number;
  organizationId: string;
  status?: string;
}

/** The order that follows from an accepted proposal or quotation. */
export interface FollowingOrderBody {
  ref_org_id: string;
  location_of_supply?: string;
  currency?: string;
  currency_code?: string;
  importer_ie_number?: string;
  profile_id?: string;
  is_iec_exist: true;
  sub_total: number;
  grand_total: number;
  sales_date: string | Date;
  items: object[];
  terms_and_cond?: string;
  sales_expected_ship_date?: string | Date;
  paymentDueDate?: string;
  service: { dynamic_form_fields_id?: string; field_config: [] }[];
  service_port?: string;
  destination_port?: string;
  inco_term?: string;
  importer_phone_number?: Phone;
  exporter_phone_number?: Phone;
  quotation: { quotation_id: string };
}

export interface PlacedOrder {
  _id: string;
  sales_document_number: string;
  ref_org_id?: { organization_name: string };
  created_at: string;
  grand_total?: number;
  currency_code?: string;
}

/** A document in a trade: the order itself ("PO" for its buyer, "SO" for its seller), an invoice, a bill or a note. */
export interface OrderDocumentRecord {
  id: number;
  orderId: number;
  parentOrderId?: number;
  orderSubType?: string;
  orderCategory?: string;
  documentType: string;
  documentStatus?: string;
  docNumber: string;
  purchaseOrderId?: number;
  saleOrderId?: number;
  consentId?: string;
  customerDetails?: { customerEmail: string; customerOrganizationId: string };
  products?: { itemName: string }[];
  customerOrganizationName?: string;
  vendorOrganizationName?: string;
  grandTotal?: number;
  /** The first payment that the other side has recorded and the user's business hasn't checked yet. */
  paymentToCheck?: { id: number; amount: number };
  /** The payment status of a bill, once part of it is paid. */
  paymentShown?: string;
  currencyCode?: string;
  businessUnit?: string;
  businessUnitId?: string;
  orderDate?: string | number;
  hasShipmentDocuments?: boolean;
}

export type OrderListQuery = {
  skip?: number;
  limit?: number;
  search?: string;
  documentType?: string | string[];
  documentStatus?: string | string[];
  orderSubType?: string[];
  createdOn?: string[];
  payment_status?: string;
  dueAmountAcknowledgementStatus?: string;
};

export interface OrderAmendmentRecord {
  Order: { orderCategory: string; documentStatus: string; orderId: number; parentOrderId?: number } & Partial<
    Pick<OrderDocumentRecord, 'docNumber' | 'customerDetails' | 'customerOrganizationName' | 'vendorOrganizationName'>
  >;
}

export interface BulkApprovalRequest {
  otp: number | null;
  action: string;
  orders: {
    orderId: number;
    payload: { input: Omit<OmsStatusUpdateRequest, 'input'> & { orderCategory?: string; skipOTPValidation: true }; crmData: object };
  }[];
}

/** With this the buyer confirms that nothing more is due for an invoice. */
export interface Acknowledgement {
  id: number;
  orderId: number;
  dueAmountAcknowledgementStatus: 'Acknowledged';
  businessUnit?: string;
  businessUnitId?: string;
  orderDate?: string | number;
  documentType: string;
}

export interface OrderPayment {
  id: number;
  paymentStatus: string;
  paymentStatusName: string;
  transactionType: string;
  amount?: number;
  currencyCode?: string;
  paymentDate?: string;
  paymentModeName?: string;
  /** The side that recorded the payment. The other side accepts or rejects it. */
  createdOrgId?: string;
  /** When it was accepted or rejected. */
  settledAt?: string;
}

export interface PaymentProof {
  type: 'display_picture';
  visibility: 'Public';
  mediaDetail: { mediaUrl: string; mediaType: string; mediaFormat: string; mediaSize: number };
}

export interface OrderPaymentRecord {
  sourceId: string;
  sourceType: 'purchase-order' | 'sale-order';
  orderId: number;
  paymentDate: string | Date;
  amount: number;
  paymentModeName: string;
  paymentModeId: string;
  referenceNumber: string;
  media: PaymentProof[];
  organization_id: string;
  currencyCode: string;
  type: 'payment-made' | 'payment-received';
}

/** The record of a payment that is about to be made at the gateway. */
export interface GatewayPaymentBody {
  accountId?: number;
  orderAmount: number;
  amount: number;
  netAmount: number;
  otherCharges: 0;
  paymentDate: string;
  paymentModeName: 'Payment Gateway';
  paymentStatus: 'Initiated';
  paymentSubType: string;
  paymentType: string;
  media: [];
  paymentId: '';
  paymentModeId: string;
  organization_id: string;
  organization_name: string;
  transactionRef: '';
  currencyCode: 'INR';
  referenceNumber: '';
  refereceId: '';
  createdOrgId: string;
  createdOrgName: string;
  orderId?: number;
  userName: string;
  invoices: { invoiceId: number; amount: number; currency: 'INR' }[];
  branchId?: string;
  branch?: string;
  paidToOrgId: string;
  paidToOrgName: string;
  bankCharges: 0;
}

export interface GatewayPayment {
  paymentReceivedData: { id: number };
  tqPaymentOrder: { data: { partnerKeyId: string; partnerKeyName?: string; partnerOrderId: string; cashTransactionId: string } };
}

export interface PaymentReceivedRecord {
  id: number;
  orderId?: number;
  orderNumber?: string;
  /** The goods of that order. */
  products?: SoldGoods[];
  /** The user's business and the other party. */
  createdOrgName: string;
  organization_name: string;
  /** The business that recorded the payment. */
  createdOrgId?: string;
  /** The business that receives the money. */
  paidToOrgId?: string;
  amount: number;
  currencyCode: string;
  paymentDate: string;
  paymentModeName?: string;
  paymentStatus: string;
  /** The account that a lender or the payment gateway paid into: the bank and the last digits. */
  paidToAccount?: string;
  referenceNumber?: string;
  media?: PaymentProof[];
  paymentData?: { orderId: number }[];
  /** The user's business recorded or accepted the payment, and can still undo that. */
  canTakeBack?: boolean;
}

export interface PaymentStatusBody {
  id: string;
  status: string;
  status_key: string;
  status_code: number;
}

export interface DeliveryNoteRecord {
  id: number;
  Order?: {
    id?: number;
    docNumber?: string;
    customerDetails: { customerEmail: string };
    vendorOrganizationName?: string;
    products?: SoldGoods[];
  };
  attachments?: DeliveryNoteFile[];
  createdAt?: string;
}

export interface DeliveryNoteFile {
  media_url: string;
  media_id: string;
  visibility: string;
}

export interface DeliveryConfirmation {
  id: number;
  otp: string;
  otpChannel: 'Phone';
  actionType: 'Delivery';
  deliveredTo: string;
}

/** A business that an order can be made with. The list that it comes from decides which of the organisation fields is set. */
export interface Counterparty {
  _id?: string;
  business_name: string;
  system_user_id?: string;
  bucket?: Tier;
  media?: Media[];
  profile_id?: { _id: string };
  organization_id?: Organization;
  customer_organization_id?: Organization;
  vendor_organization_id?: Organization;
  connection_detail?: { connection_status: string };
}

export interface NewBusinessBody {
  email_id: string;
  phone_country?: string;
  phone_ext?: string;
  phone_number: string;
  organization_name: string;
  organization_address_line1: string;
  organization_address_line2?: string;
  organization_country?: string;
  organization_state?: string;
  organization_city?: string;
  organization_pin_code: string | null;
  trade_type: TradeType;
  business_categories: string[];
  business_sub_categories: string[];
  organization_id?: string;
}

export interface NewBusiness {
  org_data: Organization & { display_name: string };
  profile_data: { _id: string; system_user_id?: string };
}

/** An order that its buyer pays with a loan, as its seller sees it. */
export interface SellerLoanOrder {
  id: number;
  roomId?: string;
  buyerName?: string;
  loanStatus?: string;
  amount?: number;
  currencyCode?: string;
}

/** An instalment of an order that is still to be paid. */
export interface PaymentDueRecord {
  /** The id of the order. */
  odrId: number;
  /** The id of the buyer's copy of the order. */
  purchaseOrderId?: number;
  odrCurrencyCode?: string;
  odrDocNumber: string;
  odrVendorOrganizationName?: string;
  odrVendorOrganizationId?: string;
  /** The amount still to be paid, of the whole order and of this part. Payments that aren't confirmed yet are already deducted. */
  odrPaymentDueAmount?: number | string;
  paymentDueAmount?: number | string;
  /** The payments for this part that aren't confirmed yet. */
  sentAmount?: number;
  paymentDueDate?: string;
  odrBranch?: string;
  odrBranchId?: string;
  odrBusinessUnit?: string;
  odrBusinessUnitId?: string;
  /** There is an open dispute about the order. */
  isDisputed?: boolean;
}

export interface PaymentMilestoneRecord {
  amount?: number;
  paidAmount?: number;
  paymentDueDate?: string;
}

/** What the business owes in one currency. */
export interface PayablesKpiRecord {
  currencyCode: string;
  totalPayable?: number;
  overdue?: number;
  dueThisWeek?: number;
  /** Paid in advance, or above what was due. */
  unused?: number;
}

/** Where a business receives payments through the gateway. */
export interface ReceivingAccountRecord {
  id?: number;
  branchId?: { _id?: string; branch_name?: string };
  businessUnitId?: { _id?: string; name?: string };
}

/** A payment made by the user's business. */
export type MadePayment = Pick<PaymentReceivedRecord, 'id' | 'orderId' | 'amount' | 'currencyCode' | 'paymentDate' | 'paymentModeName'> &
  Pick<PaymentReceivedRecord, 'paymentStatus' | 'paymentData' | 'createdOrgId' | 'paidToOrgId'> & {
    paidToOrgName?: string;
    /** The id of the buyer's copy of the order. */
    purchaseOrderId?: number;
    /** The other business, whether the user's business is the payer or the receiver. */
    organization_name?: string;
  };
