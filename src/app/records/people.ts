// Users and their businesses, and what the tier of a business allows.

import type { Category, Choice, City, Country, Currency, Language, LegalType, PaymentMode, State } from './lists';
import type { KycDocument, VerificationDocument } from './verification';

interface Text {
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
  /** Null means that the user was never asked for KYC. */
  user_kyc_status?: string | null;
  onfido_kyc_status?: string | null;
  isEnabledFS?: boolean;
}

/** A stored file, as most records hold it. `pictureAddress` reads the other forms too. */
export interface Media {
  type?: string;
  media_id?: { _id?: string; location?: string; media_url?: string };
  mediaURL?: string;
}

/** A picture as forms hold and send it. */
export interface MediaItem {
  media_id: string;
  mediaURL: string;
  type: string;
}

/** An owner of a business, as the business forms hold and send it. */
export interface OwnerRecord {
  owner_name: string;
  owner_phone_number?: Phone;
  media?: MediaItem;
  description?: string;
}

export interface Phone {
  phone_number: string;
  country?: string;
  ext?: string;
}

/** The account of a business: its name, address and contact data. `Profile` is its public side. */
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
  /** The draft of the form for the next tier: saved, but not submitted yet. */
  draft_detail?: Partial<Organization> | null;
}

export interface Tier {
  _id?: string;
  bucket_name: string;
  bucket_key: string;
  order?: number;
  bucket_status?: string;
  bucket_short_description?: string;
  bucket_long_description?: string;
  extension?: { next_bucket_name?: string; bucket_header_name?: string; color_code?: string; [text: string]: string | undefined };
}

/** A business as others see it, with the state of its verification. `Organization` is the account behind it. */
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
  languages_spoken?: Language[];
  payment_modes?: PaymentMode[];
  payment_terms?: string;
  annual_sales_revenue?: Choice | null;
  email_visibility?: boolean;
  phone_visibility?: boolean;
  owner_details?: { owner_name: string; owner_phone_number?: Phone; media?: Media; description?: string }[];
  media?: Media[];
  shop_office?: Media[];
  warehouse?: Media[];
  is_warehouse_available?: boolean;
  social_media_links?: { name: string; link: string | null }[];
  bucket?: Tier;
  doc_status?: string;
  business_score?: { business_score: number };
  payment_assured?: boolean;
  pg_status?: { pg_status: string | null };
  legalTypeId?: LegalType;
  totalDirectorCount?: number;
  kycStatus?: string;
  kycVerifiedOn?: string;
  crif_status?: string | null;
  bank_statement_action?: string | null;
  /** The connection between the user's business and this one. Absent on the user's own profile. */
  connection_status?: { _id?: string; connection_status: ConnectionStatus; receiver_org_id?: string };
  verification_document?: VerificationDocument[];
  documents?: KycDocument[];
  /** The draft of the form for the next tier: saved, but not submitted yet. Entries picked from lists are whole records. */
  draft_detail?: Partial<Profile> | null;
}

export type ConnectionStatus = 'Pending' | 'Connected' | 'Not Connected';

/** A business, as other records refer to it. */
export interface BusinessRef {
  _id: string;
  organization_name: string;
  organization_country?: Country;
  organization_phone_number?: Phone;
  org_detail?: ProfileRef;
}

export interface ProfileRef {
  _id: string;
  business_name?: string;
  organization_name?: string;
  ie_number?: string;
  media?: Media[];
  bucket?: Tier;
  trader_type?: string;
}

export interface UserDataBundle {
  user?: User;
  organization?: Organization;
  snOrgProfile?: Profile;
}

/** The actions that a tier limits. */
export type LimitedAction = 'init_chat' | 'create_rfq' | 'profile_connect' | 'requesting_user_contact_info' | 'sending_a_proposal_enquiry';

export interface Allowance {
  total_count?: number;
  remaining_count?: number;
  refresh_after?: string;
}

export interface BucketDetails {
  buckets: Tier[];
  current_bucket?: Tier;
  addon_details: Partial<Record<LimitedAction, Allowance>>;
}

/** An existing organisation found by a phone number. The owner of the number may claim it. */
export interface ExistingOrgRecord {
  helmorUserId: string;
  realmIdentifier: string;
  realmName: string;
  contactNumber: string;
}

/** What the user has typed about their business during the sign-up. */
export interface OrganizationDraft {
  /** The id of the existing business that the user wants to claim. Empty for a new business. */
  realm: string;
  country?: string;
  values: Record<string, unknown>;
  /** The trade register's record of the business. */
  iec?: IecRecord['result'] | null;
}

/** A user found by the e-mail address, with the business that the user works for. */
export interface FoundUser {
  _id: string;
  organization_id?: Organization;
  organization_country?: Country;
  organization_state?: State;
  organization_city?: City;
  sn_org_profile?: { ie_number?: string };
}

/** A director who was invited to verify their identity. */
export interface DirectorInvitation {
  _id: string;
  toUser?: string;
  onfidoKycUrl?: string;
  additionDetails?: { firstName: string; lastName: string };
  invitedUserDetails?: {
    onfidoKycStatus?: string | null;
    user_kyc_status?: string | null;
    email?: { email: string };
    phone?: Phone;
  };
}

export interface PhoneVerification {
  phoneNumber: string;
  /** The dialling code and the number. */
  deliveredTo: string;
  otp?: string;
  countryId: string;
  extension: string;
  activity: 'PhoneNumberVerification';
  user_id: string;
  country_code: string;
}

/** The request that claims an existing business or creates a new one. */
export interface OrgClaimRequest {
  mergeUser: boolean;
  mergeOrg: boolean;
  existing: { User: { id: string } | null; Realm?: { id: string } };
  incoming: Record<'User' | 'Realm', { id: string; primaryEmail?: string }>;
  org_data: object;
  profile_data: object;
}

/** The response when a business was claimed or created. */
export interface ClaimedOrganization {
  token: string;
  user_creds: User;
  realmId: string;
  systemUserId: string;
  organization: { data: Organization };
  business_profile?: Profile;
}

export interface PanCheckRequest {
  operation: 'validate';
  collectionRequestName: 'BASIC_PAN_VALIDATION';
  referenceId: string;
  collectionRequestAsset: { name: 'PAN' };
  assetCommandRequest: {
    actionName: 'basic_pan_validate';
    provider: 'karza';
    assetType: 'PAN';
    assetIdentifier: string;
    status: 'SUBMITTED';
  };
}

/** The trade register's response for an importer-exporter code. Status "101" means that the code exists. */
export interface IecRecord {
  'status-code': string;
  result?: { name: string; address: string; pan: string; date_of_establishment: string };
}

/** A field that only some countries ask a new business for. */
export interface OrgFormField {
  field: string;
  isRequired: boolean;
  split?: boolean;
}
