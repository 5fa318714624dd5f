import { INDIA } from '@app/core/ids';
import type { BusinessDirectoryRow } from '@app/records/network';
import type { BusinessRef, Organization, Profile, ProfileRef } from '@app/records/people';
import { creditLineOf } from '../credit/credit-lines';
import type { Reader } from '../endpoint';
import { viewMedia } from '../files';
import { viewCategory } from '../lists/categories';
import { languages } from '../lists/languages';
import { legalTypeOf } from '../lists/legal-types';
import { choices, paymentModes } from '../lists/master-lists';
import { users } from '../people/people';
import { canSeeProof, viewDraft, viewKycDocuments, viewProofs } from '../verification/proofs';
import { connectionStatusBetween } from './connections';
import { organizations, viewOrganization } from './organizations';
import { hasOpenedContact, profileOf, type ProfileRow } from './profiles';
import { tierOf } from './tiers';

const userReference = (id: string | undefined): Profile['kycRequestedBy'] => {
  const user = users.get(id);
  return user && { _id: user._id, registry_user_id: user.registry_user_id };
};

/** A profile as its reader may see it: other businesses' contacts and drafts are left out. */
export function viewProfile(reader: Reader, row: ProfileRow): Profile {
  const { caller } = reader;
  const { organization, tier, legal_type, change_request, report_credits, reports, business_score, ...others } = row;
  // Only the business itself may see these.
  const { draft_detail, crif_status, bank_statement_action, kycRequestedBy, pgRequestedBy, ...open } = others;
  const own = caller?.organizationId === organization;
  const line = creditLineOf(organization);
  const legalType = legal_type ? legalTypeOf(legal_type) : undefined;
  const sales = choices.get(row.annual_sales_revenue);
  const shown: Profile = {
    ...open,
    organization_id: own ? viewOrganization(reader, organization) : organizationFor(reader, row),
    bucket: tierOf(tier),
    business_score: business_score === undefined ? undefined : { business_score },
    pg_status: { pg_status: line?.pgStatus ?? null },
    kycVerifiedOn: row.kycStatus === 'Approved' ? row.kycVerifiedOn : undefined,
    legalTypeId: legalType && { _id: legalType._id, legal_type_key: legalType.legal_type_key, legal_type_name: legalType.legal_type_name },
    business_categories: row.business_categories.map(id => viewCategory(reader, id)),
    business_sub_categories: row.business_sub_categories.map(id => viewCategory(reader, id)),
    languages_spoken: row.languages_spoken.flatMap(id => languages.get(id) ?? []),
    payment_modes: row.payment_modes.flatMap(id => paymentModes.get(id) ?? []),
    annual_sales_revenue: sales ? { _id: sales._id, category_name: sales.category_name } : null,
    media: viewMedia(reader, row.media),
    shop_office: viewMedia(reader, row.shop_office),
    warehouse: viewMedia(reader, row.warehouse),
    verification_document: viewProofs(reader, organization, 'business', proof => own && canSeeProof(row, caller.userId, proof)),
  };
  if (!own)
    return {
      ...shown,
      email_visibility: !!shown.organization_id?.organization_email,
      phone_visibility: !!shown.organization_id?.organization_phone_number,
      connection_status: caller?.organizationId ? connectionStatusBetween(caller.organizationId, organization) : undefined,
    };
  // Outside India, directors see the status of their own identity check until it is approved.
  const isAbroad = organizations.need(organization).organization_country !== INDIA;
  const check = isAbroad && caller.user.onfido_kyc_status;
  return {
    ...shown,
    crif_status,
    bank_statement_action,
    kycRequestedBy: userReference(kycRequestedBy),
    pgRequestedBy: userReference(pgRequestedBy),
    kycStatus: check && check !== 'Approved' ? check : row.kycStatus,
    documents: viewKycDocuments(reader, row, caller.userId),
    draft_detail: viewDraft(draft_detail, caller.userId),
  };
}

/** An organisation as another business may see it. `canSeeContact`: with its contact details, even if it hides them from others. */
export function organizationFor(reader: Reader, row: ProfileRow, canSeeContact = false): Organization {
  const whole = viewOrganization(reader, row.organization);
  const { organization_email, organization_phone_number, organization_transaction_phone_number, ...others } = whole;
  const contact = { organization_email, organization_phone_number };
  return { ...others, ...(canSeeContact ? contact : visibleContact(reader, row, contact)) };
}

/** The e-mail address and phone number, each only if the owner shows it or the reader has opened the contact. */
function visibleContact(
  { caller }: Reader,
  { organization, email_visibility, phone_visibility }: ProfileRow,
  { organization_email, organization_phone_number }: Pick<Organization, 'organization_email' | 'organization_phone_number'>,
) {
  const opened = hasOpenedContact(caller, organization);
  return {
    ...((opened || email_visibility) && { organization_email }),
    ...((opened || phone_visibility) && { organization_phone_number }),
  };
}

/** A business as lists of businesses show it. */
export function viewBusiness(reader: Reader, row: ProfileRow): BusinessDirectoryRow {
  const { caller } = reader;
  const organization = viewOrganization(reader, row.organization);
  const { _id, organization_name, organization_country, organization_state, organization_city } = organization;
  return {
    _id: row._id,
    system_user_id: row.system_user_id,
    organization_id: {
      _id,
      organization_name,
      organization_country,
      organization_state,
      organization_city,
      ...visibleContact(reader, row, organization),
    },
    bucket: tierOf(row.tier),
    trader_type: row.trader_type,
    media: viewMedia(reader, row.media),
    business_sub_categories: row.business_sub_categories.map(id => viewCategory(reader, id)),
    connect_status: caller?.organizationId
      ? connectionStatusBetween(caller.organizationId, row.organization).connection_status
      : 'Not Connected',
  };
}

/** A business as its products, requirements and answers show it. */
export function viewOwner(reader: Reader, organization: string): { organization_id: BusinessRef; org_detail: ProfileRef } {
  const profile = profileOf(organization);
  const { business_name, ie_number } = profile;
  const { _id, organization_id, bucket, trader_type, media } = viewBusiness(reader, profile);
  const org_detail: ProfileRef = { _id, business_name, organization_name: business_name, ie_number, bucket, trader_type, media };
  return { organization_id: { ...organization_id, org_detail }, org_detail };
}
