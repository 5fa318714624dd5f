import type { Category, Choice, Country, Currency, Port, Unit } from './lists';
import type { BusinessRef, Media, Phone, ProfileRef, Tier } from './people';

/** A product of a business, or a product line: a kind of goods that the platform suggests while the user types. */
export interface ItemRecord {
  _id: string;
  item_name: string;
  title?: string;
  item_long_description?: string;
  item_type?: string;
  status?: 'Active' | 'Inactive';
  category_name?: string;
  item_category?: Category[];
  item_sub_category?: Category[];
  sub_category?: Category[];
  /** Only on a product line: the category that it belongs to. */
  parent_category?: Category[];
  manufacturing_location?: Country[];
  item_sales_info?: { selling_price?: number; unit?: Unit; currency?: Currency };
  item_codes?: { value: string }[];
  media?: Media[];
  collection_id?: Collection | null;
  created_at?: string;
  organization_id?: BusinessRef;
  org_detail?: ProfileRef;
  profile?: { _id: string };
  seller_prices?: SellerPriceRow[];
  seller_prices_count?: number;
}

/** A product in the forms that ask for the financing of a purchase. It has a single category there. */
export type FinanceItem = Omit<ItemRecord, 'item_category'> & { item_category?: Category };

/** The price that a business asks for a product, at a port or ex works. */
export interface SellerPriceRow {
  type: string;
  price?: number;
  unit?: Unit;
  currency?: Currency;
  bucket?: Tier;
  organization_id: { _id: string; organization_name: string };
  org_detail?: ProfileRef[];
}

export interface ItemCreateBody {
  item_name: string;
  product_line?: string;
  exists_in_product_line: boolean;
  item_type: string;
  status: string;
  product_description: string;
  product_category: string[];
  product_sub_category: string[];
  media: object[];
  product_price: number | null;
  unit: string | null;
  currency: string | null;
  collection_id: string | null;
  manufacturing_location: string[];
}

export interface ProductFeedQuery {
  do_filter: boolean;
  categories: string[];
  sub_categories: string[];
  countries: string[];
  business_types: string[];
  trader_type: string[];
  sort_key: string;
  skip: number;
  limit: number;
  apply_preference: boolean;
  /** "Silver": only products of businesses in that tier or a higher one. */
  bucket?: string;
}

export interface Collection {
  _id: string;
  collection_name: string;
}

/** What a business wants to buy or sell. */
export interface RequirementRecord {
  _id: string;
  title: string;
  requirement_type: 'Buy' | 'Sell';
  requirement_label?: string;
  status?: string;
  /** `Inactive` once it was deleted. */
  doc_status?: string;
  created_at?: string;
  organization_id?: BusinessRef;
  org_detail?: ProfileRef;
  country?: Country;
  items?: { item_id?: string; item_name?: string; rate_unit_id?: Unit }[];
  category?: Category[];
  sub_category?: Category[];
  quantity?: number | null;
  minimum_order_quantity?: number | null;
  unit?: Unit;
  tgt_price?: number | null;
  currency?: Currency;
  description?: string;
  media?: Media[];
  contact_number?: Phone;
  contact_email?: string;
  order_type?: Choice;
  mode_of_shipment?: Choice;
  incoterms?: Choice;
  payment_terms?: string;
  expected_delivery_date?: string | null;
  source_of_supply?: Country[];
  destination_of_supply?: Country[];
  port_of_destination?: Port[];
  /** The user's own proposal or enquiry for this requirement, and the quotations that the enquiry received. */
  proposal?: SalesDocumentRecord;
  quotations?: SalesDocumentRecord[];
  /** The proposals and enquiries that the owner received. */
  answers?: SalesDocumentRecord[];
  answer_count?: number;
  /** The owner has accepted an offer, but hasn't placed the order yet. */
  is_to_order?: boolean;
  sended_proposal?: boolean;
  sended_inquiry?: boolean;
}

export interface RequirementCreateBody {
  title: string;
  order_type?: string;
  exists_in_product_line: boolean;
  quantity: number | null;
  requirement_type: 'Buy' | 'Sell';
  unit: string | null;
  rate_unit_id: string | null;
  minimum_order_quantity: number | null;
  category: string[];
  sub_category: string[];
  source_of_supply: string[];
  product_id: string[];
  tgt_price: number | null;
  description: string;
  contact_number: Phone | Record<string, never>;
  contact_email?: string;
  media: object[];
  destination_of_supply: string[];
  expected_delivery_date: string | null;
  mode_of_shipment: string | null;
  incoterms?: string;
  payment_terms?: string;
  port_of_destination: string[];
}

export interface RequirementFeedQuery {
  skip: number;
  limit: number;
  do_filter: boolean;
  requirement_type?: string;
  category?: string[] | string;
  sub_category?: string[];
  country?: string[];
  trader_type?: string[];
  business_types?: string[];
  city?: string;
  state?: string;
  sort?: string;
  bucket?: string;
  apply_preference?: boolean;
}

/** A proposal, an enquiry or a quotation. */
export interface SalesDocumentRecord {
  _id: string;
  /** `SN-Inquiry`: an enquiry. `SN-Estimation`: a proposal or a quotation. */
  document_type_name: 'SN-Inquiry' | 'SN-Estimation';
  status?: string;
  created_at?: string;
  organization_id?: BusinessRef;
  org_detail?: ProfileRef;
  /** The requirement or the product that this document refers to. */
  source_id?: RequirementRecord & Omit<Partial<ItemRecord>, 'status'>;
  requirement_data?: RequirementRecord;
  /** The enquiry that a quotation answers. */
  enquiry?: SalesDocumentRecord;
  items?: SalesLine[];
  currency?: Currency;
  inco_term?: Choice;
  delivery_date?: string | null;
  terms_and_cond?: string;
  location_of_supply?: Country;
  source_country?: Country;
  source_port?: Port;
  destination_port?: Port;
  mode_of_shipment?: Choice;
  proposal_valid_date?: string | null;
  enquiry_valid_date?: string | null;
  attachment?: Media[];
  expected_price?: number | null;
  /** The document ended because the buyer withdrew their acceptance. */
  acceptance_withdrawn?: boolean;
}

export interface SalesLine {
  item_id?: string;
  item_name?: string;
  item_description?: string;
  quantity: number;
  rate?: number | null;
  amount?: number;
  item_codes?: { value: string }[];
  item_tax?: unknown;
  /** The unit of the quantity. */
  unit_id?: Unit;
  /** The unit that the price is for, if it isn't the unit of the quantity. */
  rate_unit_id?: Unit;
}

export interface ProposalCreateBody {
  estimated_price: number;
  sn_requirement_id: string;
  /** With it, the proposal is a quotation for this enquiry. */
  enquiry_id?: string;
  quantity: number;
  item_description?: string;
  unit?: string;
  location_of_supply?: string;
  terms_and_cond?: string;
  delivery_date?: string | Date | null;
  currency?: string | null;
  inco_term?: string;
  source_port?: string;
  rate_unit_id?: string;
  mode_of_shipment?: string;
  proposal_valid_date?: string | Date;
  source_country?: string;
}

export interface EnquiryCreateBody {
  item_id?: string;
  item_description?: string;
  terms_and_cond?: string;
  quantity: number;
  unit?: string;
  rate_unit_id?: string | null;
  location_of_supply?: string | null;
  delivery_date?: string | Date | null;
  inco_term?: string;
  destination_port?: string;
  enquiry_valid_date?: string | Date;
  type?: 'product';
  ref_org_id?: string;
  sn_requirement_id?: string;
  attachment?: object[];
  expected_price?: number;
  currency?: string | null;
}

export interface ProposalStatusBody {
  requirement_id?: string;
  reject_all?: boolean;
  status: 'Accepted' | 'Rejected' | 'Cancelled';
}

export interface RequirementInviteBody {
  requirement_id: string;
  invitee_profile_id: string;
  invitee_org_id: string;
}

/** A chat about a requirement. */
export interface RequirementThread {
  room_id: string;
  room_name: string;
  room_reciptant_id: string;
  room_reciptant_profile_id?: string;
  org_detail?: Pick<ProfileRef, 'media'>;
  room_data?: unknown;
  sender_id?: { business_name: string };
  /** The last message. */
  text?: string;
  created_at?: string;
}

export interface RequirementMessageBody {
  source_id: string;
  source_type: 'sn-requirement';
  room_id: string;
  type: string;
  text?: string;
  document?: object;
}
