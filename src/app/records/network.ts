// Other businesses: the directory, connections, search results, reviews and reports.

import type { ItemRecord, RequirementRecord } from './market';
import type { BusinessRef, ConnectionStatus, Media, Organization, Profile, Tier } from './people';

export interface BusinessDirectoryQuery {
  do_filter: boolean;
  guest_country: string | null;
  category_ids: string[];
  sub_category_ids: string[];
  countries: string[];
  business_type: string[];
  trader_type: string[];
  skip: number;
  limit: number;
  apply_preference: boolean;
  importOrExport?: string;
  bucket: string;
}

/** A business in the directory or in a similar list. */
export interface BusinessDirectoryRow {
  _id: string;
  system_user_id?: string;
  organization_id: Organization;
  connect_status?: ConnectionStatus;
  bucket?: Tier;
  trader_type?: string;
  media?: Media[];
  business_sub_categories?: Profile['business_sub_categories'];
}

/** A connection or a connection request, with the other business. */
export interface ConnectionRecord {
  _id: string;
  organization_profile_data: BusinessDirectoryRow;
}

/** A business that viewed the user's profile. */
export interface ProfileView {
  _id: { organization_name: string; _id: { _id?: string; organization_id: string } };
  connection_status?: Profile['connection_status'];
  trader_type?: string;
  viewed_at?: string;
}

export interface ProfileViews {
  filtered_data: ProfileView[];
  days_count: number;
  count_document: number;
}

/** Search results hold the ids of the profile and of the organisation where other records hold only the organisation's id. */
export type FoundOrganization = Omit<Organization, '_id'> & {
  _id: Pick<Profile, '_id' | 'bucket' | 'trader_type' | 'media'> & { organization_id: string };
};
type Found<T> = Omit<T, 'organization_id'> & { organization_id: FoundOrganization };

export type FoundBusiness = Found<BusinessDirectoryRow>;
export type FoundProduct = Found<ItemRecord>;

export interface SearchResult {
  filtered_business: FoundBusiness[];
  filtered_products?: FoundProduct[];
  filtered_requirements?: Found<RequirementRecord>[];
}

export type SearchFilter = {
  skip: number;
  limit: number;
  search?: string;
  category?: string;
  sub_category?: string[];
  city?: string;
  state?: string;
  business_type?: string;
};

export interface SearchSuggestion {
  _id: string;
  name: string;
  type: string;
}

/** For the older home page: the products in demand, and which services to offer to the business. */
export interface HomeActivity {
  top_products?: ItemRecord[];
  nst?: boolean;
  verification_status?: boolean;
  payment_assured?: boolean;
  country_currency?: { currency_code: string };
  base_currency?: { currency_code: string };
}

export interface ReviewRecord {
  _id: string;
  review_type?: 'overall' | 'feature';
  review_rating: number;
  review_comments?: string;
  /** Only on the rating of a single feature. */
  review_feature_id?: { _id: string };
  review_reply?: { _id: string; review_reply: string };
  reviewed_by?: BusinessRef;
  doc_status?: string;
  created_at?: string;
}

export interface ReviewPage {
  data: ReviewRecord[];
  count: number;
  is_reviewed: boolean;
  is_respondable: boolean;
}

export interface ReviewFeature {
  _id: string;
  feature_name: string;
}

export interface ReviewRatingSummary {
  overall_rating?: { average_rating: number };
  feature_rating?: { _id: string; feature_name?: string; average_rating: number }[];
}

/** How many business reports the user's business may still open. */
export interface ReportCredits {
  remaining_views: number;
  /** The user's business already has the report on this one, and can open it without credits. */
  is_report_available?: boolean;
}

export interface ReviewBody {
  review_type: 'overall';
  review_rating: number;
  review_comments: string;
  source_type: 'organization';
  source_id: string;
  /** `_id` is set for ratings that are already stored. */
  review_features: { review_type: 'feature'; review_feature_id: string; review_rating: number; _id: string | null }[];
}

export type ReportedKind = 'Post' | 'Comments' | 'Requirements' | 'Items' | 'Account' | 'Orders';

export interface ReportReason {
  _id: string;
  report_title: string;
}

export interface ReportBody {
  report_id: string;
  report_title: string;
  report_description: string;
  source_id: string;
  source_type: string;
  owner_organization_id: string;
  action_type: 'Report' | 'Block';
}
