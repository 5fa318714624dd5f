import type { Category, City, Country, Currency, State } from './lists';

export interface Text {
  description: string;
}

export interface User {
  _id: string;
  registry_user_id?: string;
  default_realm_identifier?: string;
  last_login_at?: string;
  first_name?: Text[];
  last_name?: Text[];
  user_email?: { email: string };
  user_phone_number?: { phone_number: string; country?: string; ext?: string };
  /** null has a meaning of its own ("never asked"), so it is always served. */
  user_kyc_status?: string | null;
  onfido_kyc_status?: string | null;
  isEnabledFS?: boolean;
}

/** A stored file as most records carry it. Other forms are read by `pictureAddress`. */
export interface Media {
  type?: string;
  media_id?: { _id?: string; location?: string; media_url?: string };
  mediaURL?: string;
}

export interface Phone {
  phone_number: string;
  country?: string;
  ext?: string;
}

export interface Organization {
  _id: string;
  organization_name: string;
  organization_description?: string;
  organization_portal_name?: string;
  business_type?: string;
  organization_email?: { email: string };
  organization_phone_number?: Phone;
  organization_transaction_phone_number?: Phone & { verification?: boolean };
  organization_address_line1?: string;
  organization_address_line2?: string;
  organization_country?: Country;
  organization_state?: State;
  organization_city?: City;
  organization_pin_code?: string | null;
  organization_currency?: Currency;
  organization_media?: Media[];
  realm_identifier?: string;
  admin_id?: string;
  created_by?: string;
}

export interface Tier {
  bucket_name: string;
  bucket_key: string;
  extension?: { next_bucket_name?: string; bucket_header_name?: string; color_code?: string };
}

export interface Profile {
  _id: string;
  business_name: string;
  business_type?: string;
  trader_type?: string;
  system_user_id?: string;
  organization_id?: Organization;
  data_create_mode?: string;
  kycRequestedBy?: { _id?: string; registry_user_id?: string };
  pgRequestedBy?: { _id?: string };
  about_us?: string;
  business_started_year?: number | null;
  ie_number?: string;
  business_categories?: Category[];
  business_sub_categories?: Category[];
  media?: Media[];
  bucket?: Tier;
  doc_status?: string;
  business_score?: { business_score: number };
  payment_assured?: boolean;
  pg_status?: { pg_status: string | null };
  legalTypeId?: { _id: string; legal_type_key: string };
  crif_status?: string | null;
  bank_statement_action?: string | null;
  connection_status?: { _id?: string; connection_status: string; receiver_org_id?: string };
}

export interface UserDataBundle {
  user?: User;
  organization?: Organization;
  snOrgProfile?: Profile;
}

/** The actions that a tier limits. */
export type LimitedAction = 'init_chat' | 'create_rfq' | 'profile_connect' | 'requesting_user_contact_info' | 'sending_a_proposal_enquiry';

export interface Allowance {
  total_count: number;
  remaining_count: number;
  refresh_after?: string;
}

export interface BucketDetails {
  buckets: Tier[];
  current_bucket?: Tier;
  addon_details: Partial<Record<LimitedAction, Allowance>>;
}

/** An organisation on record under a phone number, which its owner may claim. */
export interface ExistingOrgRecord {
  helmorUserId: string;
  realmIdentifier: string;
  realmName: string;
  contactNumber: string;
}
