import type { Organization, Profile } from '@app/records/people';
import type { VerificationDocument } from '@app/records/verification';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Caller } from '../endpoint';
import type { StoredMedia } from '../files';
import { table } from '../world';
import { openedContacts } from './connections';
import { organizations } from './organizations';

/** References are stored as ids; responses contain the whole records instead. */
export interface ProfileRow {
  _id: string;
  organization: string;
  business_name: string;
  business_type: string;
  trader_type: string;
  tier: TierKey;
  /** The registry id of the user under whom the business's credit, loans and payments are held. */
  system_user_id?: string;
  /** "invited" if somebody else has entered the data of this business, so that its owner must complete them first. */
  data_create_mode?: string;
  /** The user who has handed in the KYC documents. */
  kycRequestedBy?: string;
  /** The user who has applied for the credit line. */
  pgRequestedBy?: string;
  about_us: string;
  business_started_year: number | null;
  ie_number?: string;
  payment_terms: string;
  owner_details: NonNullable<Profile['owner_details']>;
  email_visibility: boolean;
  phone_visibility: boolean;
  business_categories: string[];
  business_sub_categories: string[];
  languages_spoken: string[];
  payment_modes: string[];
  annual_sales_revenue?: string;
  media: StoredMedia[];
  shop_office: StoredMedia[];
  warehouse: StoredMedia[];
  is_warehouse_available: boolean;
  social_media_links: { name: string; link: string | null }[];
  doc_status: 'Active' | 'Inactive';
  business_score?: number;
  payment_assured: boolean;
  legal_type?: string;
  totalDirectorCount?: number;
  kycStatus?: string;
  kycVerifiedOn?: string;
  /** The state of the credit bureau's report: "S01" if it's there, "S11" if the bureau first wants a question answered. */
  crif_status: string | null;
  bank_statement_action: string | null;
  draft_detail: Draft | null;
  /** The kind of change that awaits approval. Other changes are refused until then. */
  change_request?: string;
  /** How many business reports this business may still open. */
  report_credits: number;
  /** The businesses whose report this one has opened. */
  reports?: string[];
}

export const profiles = table<ProfileRow>('profile', 4);

/** The page of a business that hasn't filled in anything yet. */
export const emptyProfile = ({ _id: organization, organization_name }: Pick<Organization, '_id' | 'organization_name'>) => ({
  organization,
  business_name: organization_name,
  business_type: '',
  trader_type: 'Importer',
  tier: 'basic' as const,
  about_us: '',
  business_started_year: null,
  payment_terms: '',
  owner_details: [],
  email_visibility: false,
  phone_visibility: false,
  business_categories: [],
  business_sub_categories: [],
  languages_spoken: [],
  payment_modes: [],
  media: [],
  shop_office: [],
  warehouse: [],
  is_warehouse_available: false,
  social_media_links: [],
  doc_status: 'Active' as const,
  payment_assured: false,
  crif_status: 'S01',
  bank_statement_action: null,
  draft_detail: null,
  report_credits: 2,
});

/** The profile with that id, or with that organisation's id, since links carry either. */
export function profileOf(id: unknown): ProfileRow {
  const known = profiles.get(id) ?? profiles.find(p => p.organization === id);
  // A user who stops halfway through the sign-up has a business without a profile.
  const organization = known ? undefined : organizations.get(id);
  if (organization) return { ...emptyProfile(organization), _id: organization._id, doc_status: 'Inactive' };
  return known ?? profiles.need(id);
}

/** The path of a business's public page. */
export const profilePage = (organization: string): string => `${routingURL.ProfileDetailPage}/${profileOf(organization)._id}`;
export const reviewsPage = (organization: string): string => `${profilePage(organization)}?activeTab=Reviews`;

export const hasOpenedContact = (caller: Caller | undefined, organization: string): boolean =>
  !!caller?.organizationId && !!openedContacts.find(c => c.from === caller.organizationId && c.to === organization);

/** Businesses that others may find: active ones that have an owner. */
export const publicProfiles = (): ProfileRow[] =>
  profiles.filter(p => p.doc_status === 'Active' && !!organizations.get(p.organization)?.admin_id);

export interface DraftProof extends VerificationDocument {
  by?: string;
}
export interface Draft extends Partial<Profile> {
  verification_document?: DraftProof[];
}

export type TierKey = 'basic' | 'silver' | 'gold' | 'platinum';
