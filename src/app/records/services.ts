import type { Country } from './lists';

/** A service that the platform arranges: transport, escrow, inspection … */
export interface ServiceDefinitionRecord {
  _id: string;
  name: string;
  /** The key by which the app knows the service: its name, its picture and its form. */
  navigation: string;
}

export interface ServiceField {
  field_name: string;
  field_value: unknown;
}

export interface ServiceRequestBody {
  source_id: string;
  source_type: 'dynamic-form';
  field_config: ServiceField[];
  /** The order whose goods are to travel. */
  order_id?: number;
}

export interface ServiceRequestRecord {
  _id: string;
  source_id: ServiceDefinitionRecord;
  source_type: 'dynamic-form';
  field_config: ServiceField[];
  request_status: string;
  created_at?: string;
  /** The quotes can be accepted until this date. */
  end_date?: string;
  /** The advance for one of the quotes was paid, but the bank hasn't confirmed it yet. */
  is_payment_pending?: boolean;
  /** The order whose goods are to travel. */
  order_number?: string;
  /** The ports of goods that need transport. */
  lane?: { from: LanePort; to: LanePort };
}
export interface LanePort {
  name: string;
  country?: string;
}

/** `bid_amount` is the total price with taxes. Once the quote is booked, the coupon's discount is deducted from it. */
export interface ServiceQuoteRecord {
  quotation_id: { _id: string };
  bid_id: { _id: string; bid_amount: number; bid_status: string };
  vendor_id: { _id: string; company_name: string };
  source_id: ServiceRequestRecord;
  currency: string;
  /** How long the goods are under way. */
  days?: number;
  /** Only on a booked quote: the discount of the coupon, and the advance that was paid. */
  discount?: number;
  advance?: number;
}

export interface ServiceQuotation {
  service_bid: ServiceQuoteRecord[];
  sub_total: number;
  tax_composition: { tax_name?: string; tax_value: number }[];
}

export interface Booking {
  payment_order_id: string;
  payment_meta: { order_id: string; order_token: string };
}

export interface Vendor {
  company_name: string;
  contacts: { name: string; phone_number: string; email: string }[];
}

export interface CouponRecord {
  _id: string;
  coupon_code: string;
  coupon_name?: string;
  coupon_description?: string;
  coupon_group?: string;
  status?: string;
  is_public?: boolean;
  /** "Percentage", or a fixed amount. */
  discount_type: string;
  discount_value: number;
  max_discount_amount?: number;
  min_order_amount?: number;
  currency?: string;
  start_date_time?: string;
  is_unbounded?: boolean;
  maximum_redemption?: number;
  user_maximum_redemption?: number;
  redemption_count?: number;
  associated_plans?: string[];
  associated_addons?: string[];
  applicable_items?: string;
}

export interface FreightPriceRecord {
  _id: string;
  price: number;
  currency?: string;
  carrier?: string;
  days?: number;
}

/** A customer of the business, which it can name as the buyer of the goods when it asks for a service. */
export interface CustomerRecord {
  _id: string;
  company_name: string;
  first_name?: string;
  customer_email: string;
  customer_primary_phone_number?: { type: 'Primary'; country?: string; ext?: string; phone_number: string };
  user_registration_number?: string;
  customer_country?: Country;
  is_user_exist?: boolean;
  customer_portal_user_id?: string;
  customer_portal_status?: string;
}

export interface CustomerBody {
  first_name: string;
  last_name: null;
  company_name: string;
  customer_email: string;
  customer_primary_phone_number: { type: 'Primary'; country?: string; ext?: string; phone_number: string };
  tax_treatment: null;
  user_registration_number: string;
  /** Ids joined by commas. */
  customer_country: string;
  is_user_exist: boolean;
  customer_portal_user_id?: string;
  customer_portal_status?: 'Active';
}

/** The form for bank accounts, whose fields the platform defines. The app itself has the forms for trade services. */
export interface FormDefinition {
  _id: string;
  field_config: FormField[];
}

export interface FormField {
  field: string;
  ui: {
    type: string;
    formcontrollerName: string;
    defaultvalue?: unknown;
    required?: boolean;
    dataSource?: 'server' | 'manually';
    keyToSend?: string;
    api?: FieldSource;
    /** A translation key. */
    label?: string;
    /** The choices, where the field definition contains them itself. */
    options?: Record<string, unknown>[];
  };
}

/** Where the choices of a field come from. */
export interface FieldSource {
  type: string;
  /** The name of the setting that holds the base URL. */
  baseurl: string;
  endpoint: string;
}
