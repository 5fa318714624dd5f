import { INDIA } from '@app/core/ids';
import type { Organization, Phone, Profile } from '@app/records/people';
import type { Caller } from '../area';
import { creditLineOf } from '../credit/credit-lines';
import { type Here, type StoredMedia, viewMedia } from '../files';
import { categoryOf, viewCategory } from '../lists/categories';
import { languages } from '../lists/languages';
import { legalTypeOf } from '../lists/legal-types';
import { choiceOf, choices, paymentModes } from '../lists/master-lists';
import { userIdOf, users } from '../people/people';
import { type Draft, isOpenTo, viewDraft, viewKycDocuments, viewProofs } from '../verification/proofs';
import { table, world } from '../world';
import { COMPANIES } from './companies';
import { connectionBetween, contacts } from './connections';
import { nthOrganization, organizations, viewOrganization } from './organizations';
import { type TierKey, tierOf } from './tiers';

/** References are ids; every answer shows the whole records in their place. */
export interface ProfileRow {
  _id: string;
  organization: string;
  business_name: string;
  business_type: string;
  trader_type: string;
  tier: TierKey;
  /** The registry id of the user under whom credit, loans and payments are held. */
  system_user_id?: string;
  data_create_mode?: string;
  kycRequestedBy?: string;
  pgRequestedBy?: string;
  about_us: string;
  business_started_year: number | null;
  ie_number?: string;
  payment_terms: string;
  owner_name: string;
  owner_details: { owner_name: string; owner_phone_number: Phone; media: StoredMedia[]; description: string }[];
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
  crif_status: string | null;
  bank_statement_action: string | null;
  draft_detail: Draft | null;
  /** The kind of change that waits for an approval: no other one is taken meanwhile. */
  change_request?: string;
  /** How many business reports it may still open. */
  report_credits: number;
}

const LANGUAGES: Record<string, string[]> = {
  IN: ['English', 'Hindi'],
  AE: ['Arabic', 'English'],
  MY: ['Malay', 'English'],
  VN: ['Vietnamese', 'English'],
  DE: ['German', 'English'],
  SA: ['Arabic', 'English'],
};

export const profiles = table<ProfileRow>('profile', 4, () =>
  COMPANIES.map((company, i) => {
    const owner = company.people.at(0);
    const user = owner && users.need(userIdOf(owner));
    const deals = company.deals.map(name => categoryOf(name));
    const outside = company.country !== 'IN';
    return {
      organization: nthOrganization(i + 1),
      business_name: company.name,
      business_type: '',
      trader_type: company.trader,
      tier: company.tier,
      system_user_id: user?.registry_user_id,
      kycRequestedBy: user?._id,
      pgRequestedBy: owner?.applied ? user?._id : undefined,
      about_us:
        company.about ??
        `${company.deals.join(', ')} from ${company.town}, ${company.trader === 'Importer' ? 'bought' : 'sold'} by the container.`,
      business_started_year: company.since,
      ie_number: outside ? undefined : `05880${String(10000 + i)}`,
      payment_terms: company.trader === 'Importer' ? 'At sight, by letter of credit' : '30% in advance, 70% against documents',
      owner_name: owner?.name ?? '',
      owner_details: [],
      email_visibility: company.tier !== 'basic',
      phone_visibility: false,
      business_categories: [...new Set(deals.map(d => d.parent ?? d._id))],
      business_sub_categories: deals.filter(d => d.parent).map(d => d._id),
      languages_spoken: (company.languages ?? LANGUAGES[company.country]).map(name => languages.find(l => l.language_name === name)!._id),
      payment_modes: paymentModes.filter(m => ['Letter of credit', 'Bank transfer'].includes(m.payment_mode_name)).map(m => m._id),
      annual_sales_revenue: choiceOf('annual-sales-revenue', company.tier === 'basic' ? 'USD 500,000 to 1 million' : 'USD 5 to 10 million')
        ._id,
      media: [],
      shop_office: [],
      warehouse: [],
      is_warehouse_available: false,
      social_media_links: [],
      doc_status: company.name === 'Moyar Husk Mills' ? 'Inactive' : 'Active',
      payment_assured: false,
      legal_type: { IN: company.people.length > 1 ? 'partnership' : 'proprietorship', MY: 'sdn-bhd' }[company.country],
      totalDirectorCount: company.people.length,
      kycStatus: owner && 'Approved',
      kycVerifiedOn: owner && world.at(-200, 'd'),
      crif_status: 'S01',
      bank_statement_action: null,
      draft_detail: null,
      report_credits: 2,
      ...owner?.profile,
    };
  }),
);

/** The page of a business that has said nothing of itself yet. */
export const emptyProfile = ({ _id: organization, organization_name }: Pick<Organization, '_id' | 'organization_name'>) => ({
  organization,
  business_name: organization_name,
  business_type: '',
  trader_type: 'Importer',
  tier: 'basic' as const,
  about_us: '',
  business_started_year: null,
  payment_terms: '',
  owner_name: '',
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

/** The profile of that id; the id of its organisation does too, since links carry either. */
export function profileOf(id: unknown): ProfileRow {
  const known = profiles.get(id) ?? profiles.find(p => p.organization === id);
  // Whoever stops halfway at the sign-up has a business without a page.
  const organization = known ? undefined : organizations.get(id);
  if (organization) return { ...emptyProfile(organization), _id: organization._id, doc_status: 'Inactive' };
  return known ?? profiles.need(id);
}

const userReference = (id: string | undefined) => {
  const user = users.get(id);
  return user && { _id: user._id, registry_user_id: user.registry_user_id };
};

/** A profile as its reader may see it: other businesses' contacts and drafts are left out. */
export function viewProfile(here: Here & { caller?: Caller }, row: ProfileRow): Profile & Record<string, unknown> {
  const { caller } = here;
  const { organization, tier, legal_type, change_request, report_credits, kycRequestedBy, pgRequestedBy, business_score, ...shown } = row;
  const own = caller?.organizationId === organization;
  const line = creditLineOf(organization);
  const legalType = legal_type ? legalTypeOf(legal_type) : undefined;
  const sales = choices.get(row.annual_sales_revenue);
  const list = (ids: string[], of: { get(id: string): object | undefined }) => ids.flatMap(id => of.get(id) ?? []);
  const profile = {
    ...shown,
    organization_id: viewOrganization(here, organization),
    bucket: tierOf(tier),
    business_score: business_score === undefined ? undefined : { business_score },
    kycRequestedBy: userReference(kycRequestedBy),
    pgRequestedBy: userReference(pgRequestedBy),
    pg_status: { pg_status: line?.pgStatus ?? null },
    kycVerifiedOn: row.kycStatus === 'Approved' ? row.kycVerifiedOn : undefined,
    legalTypeId: legalType && { _id: legalType._id, legal_type_key: legalType.legal_type_key, legal_type_name: legalType.legal_type_name },
    business_categories: row.business_categories.map(id => viewCategory(here, id)),
    business_sub_categories: row.business_sub_categories.map(id => viewCategory(here, id)),
    languages_spoken: list(row.languages_spoken, languages),
    payment_modes: list(row.payment_modes, paymentModes),
    annual_sales_revenue: sales ? { _id: sales._id, category_name: sales.category_name } : null,
    media: viewMedia(here, row.media),
    shop_office: viewMedia(here, row.shop_office),
    warehouse: viewMedia(here, row.warehouse),
    owner_details: row.owner_details.map(o => ({ ...o, media: viewMedia(here, o.media) })),
    verification_document: viewProofs(here, organization, 'business', proof => own && isOpenTo(row, caller.userId, proof)),
    documents: own ? viewKycDocuments(here, row, caller.userId) : [],
  } as unknown as Profile & Record<string, unknown>;
  if (own) {
    profile.draft_detail = viewDraft(row.draft_detail, caller.userId) as Profile['draft_detail'];
    // Abroad a director who hasn't shown who they are reads their own status.
    const isAbroad = organizations.need(organization).organization_country !== INDIA;
    const check = isAbroad && caller.user.onfido_kyc_status;
    return check && check !== 'Approved' ? { ...profile, kycStatus: check } : profile;
  }
  for (const field of ['draft_detail', 'crif_status', 'bank_statement_action', 'kycRequestedBy', 'pgRequestedBy']) delete profile[field];
  profile.organization_id = organizationFor(here, row);
  if (caller?.organizationId) profile.connection_status = connectionBetween(caller.organizationId, organization);
  return profile;
}

/** An organisation as another business may see it. A partner knows how to reach it. */
export function organizationFor(here: Here & { caller?: Caller }, row: ProfileRow, isPartner = false) {
  const whole = viewOrganization(here, row.organization);
  const { organization_email, organization_phone_number, organization_transaction_phone_number, ...others } = whole;
  const contact = { organization_email, organization_phone_number };
  for (const field of ['businessIds', 'orgAdditionalDetails']) delete (others as Record<string, unknown>)[field];
  return { ...others, ...(isPartner ? contact : reachable(here, row, contact)) };
}

/** Phone and e-mail as far as their owner shows them, or all of it once the reader has opened the contact. */
function reachable(
  { caller }: Here & { caller?: Caller },
  { organization, email_visibility, phone_visibility }: ProfileRow,
  { organization_email, organization_phone_number }: Pick<Organization, 'organization_email' | 'organization_phone_number'>,
) {
  const opened = hasOpened(caller, organization);
  return {
    ...((opened || email_visibility) && { organization_email }),
    ...((opened || phone_visibility) && { organization_phone_number }),
  };
}

export const hasOpened = (caller: Caller | undefined, organization: string): boolean =>
  !!caller?.organizationId && !!contacts.find(c => c.from === caller.organizationId && c.to === organization);

/** A business as lists of businesses show it. */
export function viewBusiness(here: Here & { caller?: Caller }, row: ProfileRow) {
  const { caller } = here;
  const organization = viewOrganization(here, row.organization);
  const { _id, organization_name, organization_country, organization_state, organization_city } = organization;
  return {
    _id: row._id,
    business_name: row.business_name,
    system_user_id: row.system_user_id,
    organization_id: {
      ...{ _id, organization_name, organization_country, organization_state, organization_city },
      ...reachable(here, row, organization),
    },
    bucket: tierOf(row.tier),
    trader_type: row.trader_type,
    media: viewMedia(here, row.media),
    business_sub_categories: row.business_sub_categories.map(id => viewCategory(here, id)),
    connect_status: caller?.organizationId ? connectionBetween(caller.organizationId, row.organization).connection_status : 'Not Connected',
  };
}

/** Businesses that others may find: active ones that somebody owns. */
export const openProfiles = (): ProfileRow[] =>
  profiles.filter(p => p.doc_status === 'Active' && !!organizations.get(p.organization)?.admin_id);
