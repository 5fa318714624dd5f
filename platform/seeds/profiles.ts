import { isSameBusiness, type KnownAs } from '@app/core/checked-name';
import { INDIA } from '@app/core/ids';
import type { Organization, Phone, Profile } from '@app/records/people';
import type { Caller } from '../area';
import { refuse, table, type World } from '../world';
import { categoryOf, viewCategory } from './categories';
import { COMPANIES } from './companies';
import { connectionBetween, contacts } from './connections';
import { creditLineOf } from './credit-lines';
import { directors, identityOf } from './directors';
import { type Here, type StoredMedia, viewMedia } from './files';
import { languages } from './languages';
import { legalTypeOf } from './legal-types';
import { choiceOf, choices, paymentModes } from './master-lists';
import { nthOrganization, organizations, viewOrganization } from './organizations';
import { colleagueName, userIdOf, users } from './people';
import { type Draft, isAssured, isOpenTo, ownerBefore, viewDraft, viewKycDocuments, viewProofs } from './proofs';
import { type TierKey, tierOf } from './tiers';
import { calledFor, fullNameFor, hasTwin } from '../partners';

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
  /** For which name its papers were checked. Under another one nobody reads that it is verified. */
  checked_as?: KnownAs;
  /** Who has written what partners are told there. */
  written_by?: Record<string, string>;
  /** Under which names it was verified before. */
  checked_before?: KnownAs[];
  /** The name on each picture of a paper that was handed in, by its file. */
  names_shown?: Record<string, KnownAs>;
  crif_status: string | null;
  bank_statement_action: string | null;
  draft_detail: Draft | null;
  /** Who has saved something in its draft, or in that of its contacts. */
  drafted_by?: string[];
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

export const profiles = table<ProfileRow>('profile', 4, world =>
  COMPANIES.map((company, i): Omit<ProfileRow, '_id'> => {
    const owner = company.people.at(0);
    const user = owner && users(world).need(userIdOf(owner));
    const deals = company.deals.map(name => categoryOf(world, name));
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
      languages_spoken: (company.languages ?? LANGUAGES[company.country]).map(
        name => languages(world).find(l => l.language_name === name)!._id,
      ),
      payment_modes: paymentModes(world)
        .filter(m => ['Letter of credit', 'Bank transfer'].includes(m.payment_mode_name))
        .map(m => m._id),
      annual_sales_revenue: choiceOf(
        world,
        'annual-sales-revenue',
        company.tier === 'basic' ? 'USD 500,000 to 1 million' : 'USD 5 to 10 million',
      )._id,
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
  }).map(row => ({ ...row, checked_as: row.kycStatus ? { organization_name: row.business_name, ie_number: row.ie_number } : undefined })),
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
export function profileOf(world: World, id: unknown): ProfileRow {
  const known = profiles(world).get(id) ?? profiles(world).find(p => p.organization === id);
  const organization = known ? undefined : organizations(world).get(id);
  // Whoever stops halfway has a business without a page. Nobody finds it or what it offers, and no list breaks on it.
  return organization ? new Proxy(hiddenPage(organization), { set: noPage }) : (known ?? profiles(world).need(id));
}
const hiddenPage = (organization: Pick<Organization, '_id' | 'organization_name'>): ProfileRow => ({
  ...emptyProfile(organization),
  _id: organization._id,
  doc_status: 'Inactive',
});
const noPage = (): never => refuse('Add your business first');

const userReference = (world: World, id: string | undefined) => {
  const user = users(world).get(id);
  return user && { _id: user._id, registry_user_id: user.registry_user_id };
};

/** What others know a business by. */
export const knownAs = (world: World, { organization, ie_number }: ProfileRow): KnownAs => ({
  organization_name: organizations(world).need(organization).organization_name,
  ie_number,
});
/** Whether the papers of a business speak for the name that it has now. */
export const isNameChecked = (world: World, profile: ProfileRow): boolean =>
  !profile.checked_as || isSameBusiness(profile.checked_as, knownAs(world, profile));

/** Whether others read that a business is verified. Whatever else they trust it for by its papers goes by this, too. */
export const isVerified = (world: World, profile: ProfileRow): boolean => profile.kycStatus === 'Approved' && isNameChecked(world, profile);

/** The tier that others read: it says that the documents of a business are checked, and so speaks for no other name. */
export const tierShown = (world: World, profile: ProfileRow): TierKey => (isVerified(world, profile) ? profile.tier : 'basic');

/** A profile as its reader may see it: other businesses' contacts and drafts are left out. */
export function viewProfile(here: Here & { caller?: Caller }, row: ProfileRow): Profile & Record<string, unknown> {
  const { world, caller } = here;
  const {
    organization,
    tier,
    legal_type,
    change_request,
    names_shown,
    checked_before,
    written_by,
    drafted_by,
    report_credits,
    kycRequestedBy,
    pgRequestedBy,
    business_score,
    ...shown
  } = row;
  const own = caller?.organizationId === organization;
  const line = creditLineOf(world, organization);
  const legalType = legal_type ? legalTypeOf(world, legal_type) : undefined;
  const sales = choices(world).get(row.annual_sales_revenue);
  const list = (ids: string[], of: (world: World) => { get(id: string): object | undefined }) => ids.flatMap(id => of(world).get(id) ?? []);
  const profile = {
    ...shown,
    organization_id: viewOrganization(here, organization),
    bucket: tierOf(own ? tier : tierShown(world, row)),
    business_score: business_score === undefined ? undefined : { business_score },
    kycRequestedBy: userReference(world, kycRequestedBy),
    pgRequestedBy: userReference(world, pgRequestedBy),
    pg_status: { pg_status: line?.pgStatus ?? null },
    payment_assured: isAssured(world, row),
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
    verification_document: own ? viewProofs(here, organization, 'business', proof => isOpenTo(row, caller.userId, proof)) : [],
    documents: own ? viewKycDocuments(here, row, caller.userId) : [],
  } as unknown as Profile & Record<string, unknown>;
  if (own) {
    const first = ownerBefore(world, row, caller.userId);
    profile.owner_first = first && colleagueName(first);
    profile.draft_detail = viewDraft(row.draft_detail, caller.userId) as Profile['draft_detail'];
    // Abroad each director proves who they are, and the app asks whoever has not. What they owe there changes nothing in India.
    const isAbroad = organizations(world).need(organization).organization_country !== INDIA;
    const asDirector = directors(world).find(d => d.organization === organization && d.toUser === caller.userId);
    const check = isAbroad && identityOf(caller.user, asDirector);
    return check && check !== 'Approved' ? { ...profile, kycStatus: check } : profile;
  }
  // Somebody could take the name of another business, and would look verified.
  if (!isNameChecked(world, row)) profile.kycStatus = profile.kycVerifiedOn = undefined;
  if (!isVerified(world, row)) profile.business_score = undefined;
  for (const secret of [
    'checked_as',
    'draft_detail',
    'crif_status',
    'bank_statement_action',
    'pg_status',
    'kycRequestedBy',
    'pgRequestedBy',
  ])
    delete profile[secret];
  // On its own page a business has its whole name.
  const organization_name = fullNameFor(world, caller?.organizationId, organization);
  profile.organization_id = { ...organizationFor(here, row), organization_name };
  profile.business_name = organization_name;
  if (caller?.organizationId) profile.connection_status = connectionBetween(world, caller.organizationId, organization);
  return profile;
}

/** An organisation as another business may see it. A partner knows how to reach it. */
export function organizationFor(here: Here & { caller?: Caller }, row: ProfileRow, isPartner = false) {
  const whole = viewOrganization(here, row.organization);
  const { organization_email, organization_phone_number, organization_transaction_phone_number, ...others } = whole;
  others.organization_name = others.display_name = calledFor(here.world, here.caller?.organizationId, row.organization);
  const contact = { organization_email, organization_phone_number };
  for (const secret of ['businessIds', 'orgAdditionalDetails', 'created_by']) delete (others as Record<string, unknown>)[secret];
  return { ...others, ...(isPartner ? contact : reachable(here, row, contact)) };
}

/** Phone and e-mail as far as their owner shows them, or all of it once the reader has opened the contact. */
function reachable(
  { world, caller }: Here & { caller?: Caller },
  { organization, email_visibility, phone_visibility }: ProfileRow,
  { organization_email, organization_phone_number }: Pick<Organization, 'organization_email' | 'organization_phone_number'>,
) {
  const opened = hasOpened(world, caller, organization);
  return {
    ...((opened || email_visibility) && { organization_email }),
    ...((opened || phone_visibility) && { organization_phone_number }),
  };
}

export const hasOpened = (world: World, caller: Caller | undefined, organization: string): boolean =>
  !!caller?.organizationId && !!contacts(world).find(c => c.from === caller.organizationId && c.to === organization);

/** A business as lists of businesses show it. */
export function viewBusiness(here: Here & { caller?: Caller }, row: ProfileRow) {
  const { world, caller } = here;
  const organization = viewOrganization(here, row.organization);
  const { _id, organization_country, organization_state, organization_city } = organization;
  const organization_name = calledFor(world, caller?.organizationId, row.organization);
  return {
    _id: row._id,
    business_name: organization_name,
    has_namesake: hasTwin(world, caller?.organizationId, row.organization),
    system_user_id: row.system_user_id,
    organization_id: {
      ...{ _id, organization_name, organization_country, organization_state, organization_city },
      ...reachable(here, row, organization),
    },
    bucket: tierOf(tierShown(world, row)),
    trader_type: row.trader_type,
    media: viewMedia(here, row.media),
    business_sub_categories: row.business_sub_categories.map(id => viewCategory(here, id)),
    connect_status: caller?.organizationId
      ? connectionBetween(world, caller.organizationId, row.organization).connection_status
      : 'Not Connected',
  };
}

/** Businesses that others may find: active ones that somebody owns. */
export const openProfiles = (world: World): ProfileRow[] =>
  profiles(world).filter(p => p.doc_status === 'Active' && !!organizations(world).get(p.organization)?.admin_id);
