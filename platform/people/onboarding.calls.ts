// How a business gets onto the platform: it is created, claimed by its owner, or completed after somebody else has added it.

import type { NewBusiness, NewBusinessBody } from '@app/records/orders';
import type { OrgClaimRequest } from '@app/records/people';
import { organizationFields, ownOrganization, ownProfile, profileFields, type FormFields } from '../businesses/business-forms';
import { nameOf, type OrganizationRow, organizations, viewOrganization } from '../businesses/organizations';
import { emptyProfile, profileOf, type ProfileRow, profiles } from '../businesses/profiles';
import { organizationFor, viewProfile } from '../businesses/profiles.view';
import { grantAllowances } from '../businesses/tiers';
import { asCaller, businessOf, newToken } from '../callers';
import { KNOWN_IEC, fullPhoneNumber, UNKNOWN_PAN } from '../codes';
import { offerCredit } from '../credit/credit-lines';
import { type Area, type Call, workflowRoute } from '../endpoint';
import { countries } from '../lists/countries';
import { readObject, readText, requireFields } from '../read-input';
import { refuse, world } from '../world';
import { users, viewUser } from './people';

/** Creates a business. It gets the realm that the caller already has, unless that belongs to another business. */
function createOrganization(call: Call, sent: FormFields, more: Partial<OrganizationRow> = {}): OrganizationRow {
  const { caller } = call;
  const fields = organizationFields(sent);
  if (!fields.organization_name) refuse('Enter the name of your business');
  const country = countries.get(fields.organization_country) ?? refuse('Choose the country of your business');
  const n = world.nextNumber('business', 500);
  const taken = organizations.find(o => o.realm_identifier === caller.user.default_realm_identifier);
  return organizations.add({
    organization_description: '',
    business_type: '',
    organization_portal_name: `business-${n}`,
    realm_identifier: taken ? String(800000 + n) : caller.user.default_realm_identifier,
    reference_id: `ZG${String(n).padStart(6, '0')}`,
    organization_email: caller.user.user_email,
    organization_phone_number: caller.user.user_phone_number,
    organization_address_line1: '',
    organization_address_line2: '',
    organization_pin_code: null,
    organization_currency: country.currency?.[0],
    organization_media: [],
    draft_detail: null,
    ...fields,
    ...more,
  } as Omit<OrganizationRow, '_id'>);
}
/** Creates a business that belongs to the caller. */
function createOwnOrganization(call: Call, sent: FormFields): OrganizationRow {
  requireFields(sent, 'organization_currency');
  const stored = createOrganization(call, sent);
  makeOwner(call, stored);
  return stored;
}

/** Names a business for an order. One that isn't on the platform yet is added, and can be claimed later. */
function findOrAddBusiness(call: Call<'addNewBusiness'>): { data: NewBusiness } {
  const { body } = call;
  const sent = readObject<NewBusinessBody>(body.data);
  const contact = {
    organization_email: { email: readText(sent.email_id) },
    organization_phone_number: {
      phone_number: readText(sent.phone_number),
      country: readText(sent.phone_country),
      ext: readText(sent.phone_ext),
    },
  };
  const known = organizations.get(sent.organization_id);
  const profile = known ? profileOf(known._id) : addUnclaimedBusiness(call, sent, contact);
  const { _id, business_name: display_name, system_user_id } = profile;
  return { data: { org_data: { ...organizationFor(call, profile), ...contact, display_name }, profile_data: { _id, system_user_id } } };
}
/** Creates a business that nobody owns yet, for a trade with the caller. */
function addUnclaimedBusiness(call: Call, sent: NewBusinessBody, contact: Partial<OrganizationRow>): ProfileRow {
  const n = world.nextNumber('partner', 900);
  const more = { ...contact, realm_identifier: String(800000 + n), created_by: call.caller.userId };
  const profile = addProfile(call, createOrganization(call, { ...sent }, more), {});
  return Object.assign(profile, { system_user_id: String(700000 + n), trader_type: sent.trade_type === 'Buy' ? 'Exporter' : 'Importer' });
}

/** Makes the caller the first user of a business that has no owner. */
function makeOwner({ caller }: Call, organization: OrganizationRow): void {
  organization.admin_id = organization.created_by = caller.userId;
  caller.user.organizations.push(organization._id);
  caller.user.default_realm_identifier = organization.realm_identifier;
  caller.user.user_phone_number ??= organization.organization_phone_number;
  grantAllowances(organization._id, 'basic');
  offerCredit(organization._id);
}

function addProfile(call: Call, organization: OrganizationRow, sent: FormFields): ProfileRow {
  const { caller } = call;
  return profiles.add({
    ...emptyProfile(organization),
    system_user_id: caller.user.registry_user_id,
    // The logo.
    media: organization.organization_media,
    ...profileFields(sent),
    // The form leaves out characters such as "&".
    business_name: organization.organization_name,
  });
}

/** Whether a business is unclaimed and registered under the phone number that the caller has confirmed with a code. */
const canClaim = ({ caller }: Call, { admin_id, organization_phone_number: { ext, phone_number } }: OrganizationRow): boolean =>
  !admin_id && !!caller.user.proven_phone && fullPhoneNumber(ext, phone_number) === caller.user.proven_phone;

function requireClaimable(call: Call, realm: string): OrganizationRow {
  const organization = organizations.find(o => o.realm_identifier === realm) ?? refuse('This business does not exist');
  if (organization.admin_id) refuse('This business was claimed already');
  if (!canClaim(call, organization)) refuse('This business is registered under another phone number');
  return organization;
}

/** The same request, on behalf of the business that it has just created or completed. */
const onBehalfOf = (call: Call, organization: OrganizationRow): Call => ({
  ...call,
  caller: asCaller(call.caller.user, organization.realm_identifier),
});

const onboarding: Area = {
  // The unclaimed businesses that are registered under the caller's phone number.
  'POST ACC/organization/existing-organizations': call =>
    organizations
      .filter(o => canClaim(call, o))
      .map(o => ({
        helmorUserId: o.reference_id.replace(/\D/g, ''),
        realmIdentifier: o.realm_identifier,
        realmName: o.organization_name,
        contactNumber: o.organization_phone_number.phone_number,
      })),

  [workflowRoute('vemo-claim-realm-data')]: (call: Call<'onboardNewUser'>) => {
    const { body, caller } = call;
    const { Realm } = readObject<Partial<OrgClaimRequest['existing']>>(body.existing ?? {});
    const org_data = readObject(body.org_data ?? {});
    const profile_data = readObject(body.profile_data ?? {});
    if (!caller.user.user_phone_number) refuse('Add your phone number first');
    const claimed = body.mergeOrg ? requireClaimable(call, readText(Realm?.id)) : undefined;
    if (claimed) {
      Object.assign(claimed, organizationFields(org_data));
      makeOwner(call, claimed);
    }
    const organization = claimed ?? createOwnOrganization(call, org_data);
    const stored = profiles.find(p => p.organization === organization._id);
    const profile = stored ?? addProfile(call, organization, profile_data);
    if (stored) {
      // The form doesn't know the categories that are stored, so they stay.
      const { business_categories, business_sub_categories, ...fields } = profileFields(profile_data);
      Object.assign(stored, fields, { system_user_id: caller.user.registry_user_id });
    }
    return {
      data: {
        'vemo-claim-realm-data': {
          token: newToken(caller.user),
          user_creds: viewUser(caller.user),
          realmId: organization.realm_identifier,
          systemUserId: caller.user.registry_user_id,
          organization: { data: viewOrganization(call, organization._id) },
          business_profile: viewProfile(onBehalfOf(call, organization), profile),
        },
      },
    };
  },

  'POST ACC/organization': (call: Call<{ org_data: object; profile_data: object }>) => {
    const { org_data, profile_data } = call.body;
    const organization = createOwnOrganization(call, readObject(org_data ?? call.body));
    const data = viewOrganization(call, organization._id);
    if (!org_data) return { organization: { data } };
    return {
      organization: { data },
      business_profile: viewProfile(onBehalfOf(call, organization), addProfile(call, organization, readObject(profile_data ?? {}))),
    };
  },
  'POST ACC/organization/copy-organization/:id': call => {
    const { _id, admin_id, created_by, realm_identifier, reference_id, ...fields } = ownOrganization(call, call.params['id']);
    const copy = Object.assign(createOwnOrganization(call, fields), { organization_media: fields.organization_media });
    return { org: { data: viewOrganization(call, copy._id) } };
  },
  // Completes a business that another user had added.
  'PATCH ACC/organization/:organization/:profile': (call: Call<'orgUpdation'>) => {
    const { params, body } = call;
    const [organization, profile] = [readObject(body.organization), readObject(body.profile)];
    requireFields(organization, 'organization_currency', 'organization_description', 'organization_media');
    requireFields(profile, 'about_us', 'business_started_year', 'business_categories', 'business_sub_categories', 'business_type');
    Object.assign(ownOrganization(call, params['organization']), organizationFields(organization));
    Object.assign(ownProfile(call, params['profile']), profileFields(profile));
    return { message: 'Your business details are saved' };
  },
  'GET ACC/organization/available-organizations': call => ({ data: call.caller.user.organizations.map(id => viewOrganization(call, id)) }),
  'GET ACC/organization/:id/self': call => ({ data: viewOrganization(call, ownOrganization(call, call.params['id'])._id) }),
  'GET ACC/organization/:id/detail': call => {
    const organization = ownOrganization(call, call.params['id']);
    return { data: { ...viewOrganization(call, organization._id), draft_detail: organization.draft_detail } };
  },
  'GET ACC/organization/:id/name': ({ params }) => {
    const id = profiles.get(params['id'])?.organization ?? params['id'];
    return { organization_name: nameOf(id) };
  },

  'POST NET/sn-org-profile': call => {
    const organization = organizations.need(businessOf(call.caller));
    if (profiles.find(p => p.organization === organization._id)) refuse('Your business has a page already');
    return viewProfile(call, addProfile(call, organization, call.body));
  },
  'PATCH NET/sn-org-profile/:id': call => {
    Object.assign(ownProfile(call, call.params['id']), profileFields(call.body));
    return { message: 'Your business page is saved' };
  },

  'POST KYC/realm/:realm/user/:user/karza/pan/validate-pan': ({ body }: Call<'verifyPAN'>) => {
    const number = readText(readObject(body.assetCommandRequest ?? {})['assetIdentifier']).toUpperCase();
    const valid = /^[A-Z]{5}\d{4}[A-Z]$/.test(number) && number !== UNKNOWN_PAN;
    const rejectionDetails = valid ? [] : [{ timestamp: Date.now(), classification: 'PAN', comment: 'This PAN does not exist' }];
    return { data: { data: { status: valid ? 'APPROVED' : 'REJECTED', rejectionDetails } } };
  },
  'GET ACC/iec-details/:code': ({ params }) =>
    params['code'] === KNOWN_IEC
      ? {
          'status-code': '101',
          result: {
            name: 'Noyyal Leaf Traders',
            address: '12 Palladam Road, Tiruppur',
            pan: 'ABCPN4821K',
            date_of_establishment: '2016-04-01',
          },
        }
      : { 'status-code': '103' },
  'POST OMS/businesses': findOrAddBusiness,
  'POST ACC/user/find-by-email': (call: Call<{ email: string }>) => {
    const { body } = call;
    const user = users.find(u => u.user_email.email === readText(body.email).toLowerCase());
    // Of several businesses, this takes the one with that e-mail address, otherwise the first.
    const hasAddress = (id: string) => organizations.need(id).organization_email.email.toLowerCase() === user?.user_email.email;
    const id = user?.organizations.find(hasAddress) ?? user?.organizations[0];
    if (!user || !id) return [];
    const { organization_country, organization_state, organization_city, ...organization } = organizationFor(call, profileOf(id), true);
    return [
      {
        _id: user._id,
        organization_id: organization,
        organization_country,
        organization_state,
        organization_city,
        sn_org_profile: { ie_number: profiles.find(p => p.organization === id)?.ie_number },
      },
    ];
  },
};
export default onboarding;
