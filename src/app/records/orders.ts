import type { Choice, City, Country, Port, State } from './lists';
import type { Media, Organization, Phone, Tier } from './people';

export type TradeType = 'Buy' | 'Sell';

/** Who has ordered from whom, and when. */
export interface OrderParties {
  customerOrganizationId: string;
  vendorOrganizationId: string;
  customerOrganizationName?: string;
  vendorOrganizationName?: string;
  createdAt?: string;
}

/** An order in a list. Its two documents are the buyer's and the seller's copy. */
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
  /** Missing when it isn't known; the same of what is due. */
  grandTotal?: number;
  currencyCode: string;
  paymentDueDate?: string;
  paymentDueAmount?: number;
  paymentStatusName?: string;
  amendmentId?: string;
}

/** Something that a side has done to an order. */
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

export interface OrderTerms {
  order_type?: Choice;
  quality_description?: string;
  payment_terms?: string;
  /** Of an order that its buyer placed from an answer: more than how it is paid. */
  terms_and_cond?: string;
}

/** How the goods travel. What is called "destination" here is where they are loaded. */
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

/** A new order, as its form leaves it for the code that confirms it. */
export interface OmsOrderBody extends BuyerExtras {
  tradeType: TradeType;
  /** The other side. An order that follows from a proposal may leave it out. */
  organization_id?: string;
  profile_id?: string;
  rfq_id?: string;
  proposal_id?: string;
  importer_or_exporter_details: {
    business_email: string;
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
  paymentDueDate: string | null;
  shipping_details: OrderShipping;
  requestPaymentGuarentee: boolean;
  /** Of a guaranteed order: what the buyer agrees to, and the loan behind it. */
  input?: OrderConsent;
  loanProductId?: number;
  loanProduct?: string;
}

/** What only the short form for an order asks for. */
export type BuyerExtras = Partial<Pick<OrderFromAnswerBody, 'importer_ie_number' | 'importer_phone_number' | 'service'>>;

export interface OrderConsent {
  user_id?: string;
  document_name?: string;
  document_type?: string;
  document_version?: string;
  document_script?: string;
  approval_status?: string;
}

/** Only on the transport of goods. */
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

/** An order as one side's document shows it. */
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
  /** The offer that it was ordered from, unless its buyer has typed it. */
  proposalId?: string;
  steps?: OrderStep[];
  payments?: OrderPayment[];
  /** What the seller wants to add to the invoice, and the buyer hasn't agreed to yet. */
  debitNote?: { reason?: string; amount: number };
  /** What the reader's own business has asked for to move these goods, or that the other side has booked it. */
  freight?: OrderFreight;
  /** With which the buyer can say that the goods are there. */
  deliveryNote?: number | string;
  /** Where the buyer orders again: the order came to nothing, and the proposal behind it still holds. */
  orderAgain?: string;
  /** A carrier has the goods. */
  hasLeft?: boolean;
  /** The reader's own business has reviewed the other one. */
  isReviewed?: boolean;
}

/** A request for the freight of an order, and what came of it. */
export interface OrderFreight {
  /** Only the reader's own request can be opened. */
  _id?: string;
  request_status: string;
  end_date?: string;
  /** How many forwarders have answered. */
  quotes: number;
  /** Who carries the goods, once that is booked. */
  vendor?: string;
}

/** Who has raised it, and when. */
export interface OrderDispute {
  by?: string;
  at?: string;
}

export interface OmsOrderAnswer {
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
  /** Who confirms by a code sends it here. */
  otp?: string;
  otpChannel?: 'Phone';
  deliveredTo?: string;
  input?: OrderConsent & { isConsentUpdate?: boolean };
}

/** One side's copy in the answer to a change of state. */
export interface OrderOutcome {
  order?: { docNumber: string };
  createdAt?: string;
  grandTotal?: number;
  currencyCode?: string;
  customer_data?: string;
  vendor_data?: string;
}

export interface OrderStatusAnswer {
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

export interface LogisticsOrder {
  docNumber: string;
  convertedFrom?: { shipmentSchedulesRecords?: ShipmentSchedule[] }[];
  orderValues?: { orderDocuments?: OrderDocument[] };
}

export interface ShipmentSchedule {
  shipping_details?: OrderShipping;
  shipmentDocuments?: ShipmentDocument[];
}

/** A paper that travels with the goods. */
export interface ShipmentDocument {
  id: number;
  documentType: string;
  documentStatus: string;
  mediaUrl: string;
  userVisibility: boolean;
}

/** What can be changed of an order, under the names that changes have for it. */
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
  amendmentRequestStatusData: AmendmentPart[];
}
/** What one side has said. */
export interface AmendmentPart {
  id: number;
  organizationId: string;
  status?: string;
}

/** The order that follows from an enquiry or a quotation. */
export interface OrderFromAnswerBody {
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
  paymentDueDate?: string | null;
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
  grand_total: number;
  currency_code: string;
}

/** A trade document that is signed, due or on record. */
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
  /** What the other side says it has paid, as long as nobody has checked it: the first of such payments. */
  paymentToCheck?: { id: number; amount: number };
  /** How far a bill is paid, once something of it is. */
  paymentShown?: string;
  currencyCode?: string;
  businessUnit?: string;
  businessUnitId?: string;
  orderDate?: string;
  /** Whether papers of its shipment are there to read. */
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

export interface Acknowledgement {
  id: number;
  orderId: number;
  dueAmountAcknowledgementStatus: 'Acknowledged';
  businessUnit?: string;
  businessUnitId?: string;
  orderDate?: string;
  documentType: string;
}

/** A payment inside an order. */
export interface OrderPayment {
  id: number;
  paymentStatus: string;
  paymentStatusName: string;
  transactionType: string;
  amount?: number;
  currencyCode?: string;
  paymentDate?: string;
  paymentModeName?: string;
  /** The side that has recorded it. The other one says whether it is right. */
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
  accountId: number;
  orderAmount: number;
  amount: number;
  netAmount: number;
  otherCharges: 0;
  paymentDate: string | Date;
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
  /** What was sold with that order. */
  products?: SoldGoods[];
  /** The reader's own business, and the other party. */
  createdOrgName: string;
  organization_name: string;
  /** Whoever has recorded it. */
  createdOrgId?: string;
  /** Whoever gets the money. */
  paidToOrgId?: string;
  amount: number;
  currencyCode: string;
  paymentDate: string;
  paymentModeName?: string;
  paymentStatus: string;
  /** Where a lender or the gateway has paid it to: the bank, and how the account ends. */
  paidToAccount?: string;
  referenceNumber?: string;
  media?: PaymentProof[];
  paymentData?: { orderId: number }[];
  /** The reader has recorded or accepted it, and can say that this was a mistake. */
  canTakeBack?: boolean;
}

export interface PaymentStatusBody {
  id: number;
  status: string;
  status_key: string;
  status_code: number;
}

export interface DeliveryNoteRecord {
  id: number;
  Order: {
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

/** A business that an order can be made with. Which list it came from decides which organisation is named. */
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

/** A part of an invoice that is still to be paid. */
export interface PaymentDueRecord {
  /** The order's number. */
  odrId: number;
  odrDocNumber: string;
  odrVendorOrganizationName?: string;
  odrVendorOrganizationId?: string;
  /** What is still to pay of the whole order, and of this part, after all that is under way. */
  odrPaymentDueAmount?: number | string;
  paymentDueAmount?: number | string;
  /** What of this part is under way. */
  sentAmount?: number;
  paymentDueDate?: string;
  odrBranch?: string;
  odrBranchId?: string;
  odrBusinessUnit?: string;
  odrBusinessUnitId?: string;
  /** The two sides of the order disagree. */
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
  id: number;
  branchId?: { _id?: string; branch_name?: string };
  businessUnitId?: { _id?: string; name?: string };
}

/** A payment of the own business in its list of payments. */
export type MadePayment = Pick<PaymentReceivedRecord, 'id' | 'orderId' | 'amount' | 'currencyCode' | 'paymentDate' | 'paymentModeName'> &
  Pick<PaymentReceivedRecord, 'paymentStatus' | 'paymentData' | 'createdOrgId' | 'paidToOrgId'> & {
    paidToOrgName?: string;
    /** The order as its buyer has it. */
    purchaseOrderId?: number;
    /** The other party, whichever side reads. */
    organization_name?: string;
  };
