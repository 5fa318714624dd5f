import { plain } from '@app/core/checked-name';
import type { NewBusinessBody } from '@app/records/orders';
import { type Area, type Call, once, run } from '../area';
import {
  changeBusiness,
  checkRoom,
  organizationFields,
  ownOrganization,
  ownProfile,
  phoneSent,
  profileFields,
  type Sent,
  text,
} from '../business-forms';
import { asCaller, businessOf, newToken } from '../callers';
import { isKnownIec, phoneIn } from '../codes';
import { calledFor, fullNameFor, isHiddenFrom, isNamedSo, isPartner, tellClaimed } from '../partners';
import { countries } from '../seeds/countries';
import { offerCredit } from '../seeds/credit-lines';
import { takeMedia } from '../seeds/files';
import { type OrganizationRow, organizations, viewOrganization } from '../seeds/organizations';
import { isPhoneFresh, type UserRow, users, viewUser } from '../seeds/people';
import { emptyProfile, isVerified, organizationFor, profileOf, type ProfileRow, profiles, viewProfile } from '../seeds/profiles';
import { grantAllowances } from '../seeds/tiers';
import { recordSent } from '../sent';
import { Refusal, refuse } from '../world';
import { beforeTrade } from './order-partners';

/** A new business with a realm of its own: the caller's, as long as no other business has it. */
function newOrganization(call: Call, sent: Sent, more: Partial<OrganizationRow> = {}): OrganizationRow {
  const { world, caller } = call;
  const fields = organizationFields(call, sent);
  checkRoom(fields);
  if (!fields.organization_name) refuse('Enter the name of your business');
  const country = countries(world).get(fields.organization_country) ?? refuse('Choose the country of your business');
  const n = world.nextNumber('business', 500);
  const taken = organizations(world).find(o => o.realm_identifier === caller.user.default_realm_identifier);
  return organizations(world).add({
    organization_description: '',
    business_type: '',
    organization_portal_name: `business-${n}`,
    realm_identifier: taken ? String(800000 + n) : caller.user.default_realm_identifier,
    reference_id: `ZG${String(n).padStart(6, '0')}`,
    organization_email: caller.user.user_email,
    // Whoever looks for their business, or for a partner, reads that of each.
    organization_phone_number: caller.user.user_phone_number ?? phoneSent({}),
    organization_address_line1: '',
    organization_address_line2: '',
    organization_pin_code: null,
    organization_currency: country.currency?.[0],
    organization_media: [],
    businessIds: [],
    draft_detail: null,
    named_at: new Date(world.now()).toISOString(),
    ...fields,
    ...more,
  } as Omit<OrganizationRow, '_id'>);
}
function addOrganization(call: Call, sent: Sent): OrganizationRow {
  const stored = newOrganization(call, sent);
  own(call, stored);
  return stored;
}

/**
 * The business that somebody means who names a person of it. Many work for several: an order must not go to another one, so that none is
 * named where each could be meant.
 */
function businessMeant(call: Call, user: UserRow): string | undefined {
  const { world, caller } = call;
  const { _id, user_email, organizations: all } = user;
  const isOther = (id: string) => id !== caller.organizationId;
  const isReachedThere = (id: string) => organizations(world).need(id).organization_email.email.toLowerCase() === user_email.email;
  const likely = [isOther, isReachedThere, (id: string) => isKnownTo(call, id)].reduce((left, fits) => {
    const fitting = left.filter(fits);
    return fitting.length ? fitting : left;
  }, all);
  const owned = all.filter(id => organizations(world).need(id).admin_id === _id);
  return likely.length === 1 && (owned.length ? owned.includes(likely[0]) : answersFor(call, user, likely[0])) ? likely[0] : undefined;
}
/** Whoever has only written to the caller makes themselves nobody's partner. */
const isKnownTo = ({ world, caller }: Call, business: string): boolean =>
  !!caller.organizationId && isPartner(world, business, caller.organizationId);
/**
 * Whether an address leads to a business with which its user has anything to do. One that somebody has only joined can have taken the name
 * under which others know them, and would get their orders: its name has to be checked, or known to whoever asks.
 */
function answersFor(call: Call, user: UserRow, business: string): boolean {
  const { world } = call;
  const isOwner = organizations(world).need(business).admin_id === user._id;
  return isOwner || isKnownTo(call, business) || isVerified(world, profileOf(world, business));
}

/** Who types its name beside the address of somebody who works for several has said which is meant. They would never read an order for another one. */
function businessNamed(call: Call, email: string, name: string): OrganizationRow | undefined {
  const { world, caller } = call;
  const user = users(world).find(u => u.user_email.email === email.toLowerCase());
  const others = (user?.organizations ?? [])
    .filter(id => id !== caller.organizationId && answersFor(call, user!, id))
    .map(id => organizations(world).need(id));
  const called = others.filter(({ _id }) => !!name && isNamedSo(world, caller.organizationId, _id, name));
  const exactly = called.filter(({ organization_name }) => plain(organization_name) === plain(name));
  const [meant, ...more] = exactly.length ? exactly : called;
  return more.length ? undefined : meant;
}

/** A business that a partner has entered for an order, before anybody of it has signed in. */
function addPartner(call: Call) {
  const { world, body } = call;
  const sent = recordSent<NewBusinessBody>(body.data);
  const n = world.nextNumber('partner', 900);
  const phone = phoneSent({ phone_number: sent.phone_number, country: sent.phone_country, ext: sent.phone_ext });
  const typed = text(sent.organization_name);
  const found = organizations(world).get(sent.organization_id) ?? businessNamed(call, text(sent.email_id), typed);
  // Who was found by an address fills in the form. Whoever writes another name there means another business.
  const isMeant = !!found && (!typed || isNamedSo(world, call.caller.organizationId, found._id, typed));
  const organization =
    (isMeant ? found : undefined) ??
    newOrganization(
      call,
      { ...sent },
      {
        // Those that somebody opens for themselves count on from 800500.
        realm_identifier: String(850000 + n),
        created_by: call.caller.userId,
        organization_email: { email: text(sent.email_id) },
        organization_phone_number: phone,
      },
    );
  const known = profiles(world).find(p => p.organization === organization._id);
  // The page of a business that has an owner is theirs to make.
  if ((!known && organization.admin_id) || isHiddenFrom(world, call.caller, organization._id)) refuse('This business does not exist');
  const profile = known ?? addProfile(call, organization, {});
  if (!known)
    Object.assign(profile, { system_user_id: String(700000 + n), trader_type: sent.trade_type === 'Buy' ? 'Exporter' : 'Importer' });
  const { _id, system_user_id } = profile;
  return {
    data: {
      // Of a business that was there already the caller learns no more than they have typed.
      org_data: {
        ...organizationFor(call, profile),
        organization_email: { email: text(sent.email_id) },
        organization_phone_number: phone,
        // The form had found it by the name that its reader knows it by, which tells it from a partner of theirs.
        display_name: calledFor(world, call.caller.organizationId, organization._id),
      },
      profile_data: { _id, system_user_id, ...beforeTrade(call, profile) },
    },
  };
}

/** Makes the caller the first user of a business that nobody had. */
function own({ world, caller }: Call, organization: OrganizationRow): void {
  if (organization.created_by !== caller.userId) organization.entered_by = organization.created_by;
  organization.admin_id = organization.created_by = caller.userId;
  caller.user.organizations.push(organization._id);
  caller.user.default_realm_identifier = organization.realm_identifier;
  if (organization.organization_phone_number.phone_number && !caller.user.user_phone_number)
    Object.assign(caller.user, { user_phone_number: organization.organization_phone_number, typed_phone: true });
  grantAllowances(world, organization._id, 'basic');
  offerCredit(world, organization._id);
}

function addProfile(call: Call, organization: OrganizationRow, sent: Sent): ProfileRow {
  const { world, caller } = call;
  const fields = { media: takeMedia(world, sent['media']), ...profileFields(call, sent) };
  checkRoom(organization, fields);
  return profiles(world).add({ ...emptyProfile(organization), system_user_id: caller.user.registry_user_id, ...fields });
}

/** Nobody has claimed it yet, and it is registered under the phone that a code has just shown to be the caller's. */
const isWaitingFor = (
  { world, caller: { user } }: Call,
  { admin_id, organization_phone_number: { ext, phone_number } }: OrganizationRow,
): boolean => !admin_id && !!user.proven_phone && phoneIn(ext, phone_number) === user.proven_phone && isPhoneFresh(world, user);

function claim(call: Call, realm: string): OrganizationRow {
  const { world } = call;
  const organization = organizations(world).find(o => o.realm_identifier === realm) ?? refuse('This business does not exist');
  if (organization.admin_id) refuse('This business was claimed already');
  if (!isWaitingFor(call, organization)) refuse('This business is registered under another phone number');
  return organization;
}

/** Answers as the business that the call has just made or completed. */
const as = (call: Call, organization: OrganizationRow): Call => ({
  ...call,
  caller: asCaller(call.world, call.caller.user, organization.realm_identifier),
});

const onboarding: Area = {
  // Whoever asks for another number than their own learns nothing. Where no code can be had, support finds out whose a business is.
  'POST ACC/organization/existing-organizations': call =>
    organizations(call.world)
      .filter(o => isWaitingFor(call, o) && phoneIn(o.organization_phone_number.ext, call.body.phone) === call.caller.user.proven_phone)
      .map(o => ({
        helmorUserId: o.reference_id.replace(/\D/g, ''),
        realmIdentifier: o.realm_identifier,
        realmName: o.organization_name,
        contactNumber: o.organization_phone_number.phone_number,
      })),

  [run('vemo-claim-realm-data')]: once(call => {
    const { world, body, caller } = call;
    const { mergeOrg, existing } = body.input;
    const [org_data, profile_data] = [body.input.org_data ?? {}, body.input.profile_data ?? {}].map(sent => recordSent(sent));
    if (!caller.user.user_phone_number) refuse('Add your phone number first');
    const claimed = mergeOrg ? claim(call, text(existing?.Realm?.id)) : undefined;
    const old = claimed && profiles(world).find(p => p.organization === claimed._id);
    if (claimed) {
      const fields = organizationFields(call, org_data);
      tellClaimed(world, claimed._id, claimed.organization_email.email, caller.user.user_email.email);
      // Its money and its papers stay in their country, whichever its new owner has chosen for themselves.
      if (old) changeBusiness(call, old, {}, fields);
      else Object.assign(claimed, fields);
      own(call, claimed);
    }
    const organization = claimed ?? addOrganization(call, org_data);
    const profile = old ?? addProfile(call, organization, profile_data);
    if (old) {
      // The form knows nothing of the product lines that are on record.
      const { business_categories, business_sub_categories, ...fields } = profileFields(call, profile_data);
      changeBusiness(call, old, { ...fields, system_user_id: caller.user.registry_user_id });
    }
    return {
      data: {
        'vemo-claim-realm-data': {
          token: newToken(world, caller.user),
          user_creds: viewUser(caller.user),
          realmId: organization.realm_identifier,
          systemUserId: caller.user.registry_user_id,
          organization: { data: viewOrganization(call, organization._id) },
          business_profile: viewProfile(as(call, organization), profile),
        },
      },
    };
  }),

  'POST ACC/organization': once(call => {
    const { org_data, profile_data } = call.body;
    const organization = addOrganization(call, org_data ?? call.body);
    const data = viewOrganization(call, organization._id);
    if (!org_data) return { organization: { data } };
    return {
      organization: { data },
      business_profile: viewProfile(as(call, organization), addProfile(call, organization, profile_data ?? {})),
    };
  }),
  'POST ACC/organization/copy-organization/:id': once(call => {
    const { _id, admin_id, created_by, realm_identifier, reference_id, ...fields } = ownOrganization(call, call.params['id']);
    const copy = Object.assign(addOrganization(call, fields), { organization_media: fields.organization_media });
    return { org: { data: viewOrganization(call, copy._id) } };
  }),
  // Completes a business that somebody else had entered.
  'PATCH ACC/organization/:organization/:profile': call => {
    const { params, body } = call;
    const profile = ownProfile(call, params['profile']);
    if (profile.organization !== params['organization']) refuse('You do not belong to this business');
    const [sent, organization] = [body.profile, body.organization].map(record => recordSent(record ?? {}));
    changeBusiness(call, profile, profileFields(call, sent), organizationFields(call, organization));
    return { message: 'Your business is up to date' };
  },
  'GET ACC/organization/available-organizations': call => ({ data: call.caller.user.organizations.map(id => viewOrganization(call, id)) }),
  'GET ACC/organization/:id/self': call => ({ data: viewOrganization(call, ownOrganization(call, call.params['id'])._id) }),
  'GET ACC/organization/:id/detail': call => {
    const organization = ownOrganization(call, call.params['id']);
    return { data: { ...viewOrganization(call, organization._id), draft_detail: organization.draft_detail } };
  },
  'GET ACC/organization/:id/name': ({ world, params, caller }) => {
    const id = profiles(world).get(params['id'])?.organization ?? params['id'];
    if (isHiddenFrom(world, caller, id)) throw new Refusal(404, 'This record does not exist');
    return { organization_name: calledFor(world, caller.organizationId, id) };
  },

  'POST NET/sn-org-profile': call => {
    const organization = organizations(call.world).need(businessOf(call.caller));
    if (profiles(call.world).find(p => p.organization === organization._id)) refuse('Your business has a page already');
    return viewProfile(call, addProfile(call, organization, call.body));
  },
  'PATCH NET/sn-org-profile/:id': call => {
    changeBusiness(call, ownProfile(call, call.params['id']), profileFields(call, call.body));
    return { message: 'Your business page is up to date' };
  },

  'POST KYC/realm/:realm/user/:user/karza/pan/validate-pan': ({ body }) => {
    const number = text(body.assetCommandRequest?.assetIdentifier).toUpperCase();
    const valid = /^[A-Z]{5}\d{4}[A-Z]$/.test(number) && number !== 'ZZZZZ9999Z';
    const rejectionDetails = valid ? [] : [{ timestamp: Date.now(), classification: 'PAN', comment: 'This PAN does not exist' }];
    return { data: { data: { status: valid ? 'APPROVED' : 'REJECTED', rejectionDetails } } };
  },
  'GET ACC/iec-details/:code': ({ world, params, caller }) => {
    if (!isKnownIec(params['code'])) return { 'status-code': '103' };
    // Everybody can read the code of a business here, but its PAN is for whoever works there.
    const isTheirs = ({ ie_number, organization }: ProfileRow) =>
      plain(ie_number) === plain(params['code']) && !caller.user.organizations.includes(organization);
    return {
      'status-code': '101',
      result: {
        name: 'Noyyal Leaf Traders',
        address: '12 Palladam Road, Tiruppur',
        ...(!profiles(world).find(isTheirs) && { pan: 'ABCPN4821K' }),
        date_of_establishment: '2016-04-01',
      },
    };
  },
  'POST OMS/businesses': once(addPartner),
  'POST ACC/user/find-by-email': call => {
    const { world, body } = call;
    const user = users(world).find(u => u.user_email.email === text(body.email).toLowerCase());
    const id = user && businessMeant(call, user);
    if (!id) return [];
    const { organization_country, organization_state, organization_city, ...organization } = organizationFor(call, profileOf(world, id));
    const { _id, organization_phone_number, organization_address_line1, organization_address_line2, organization_pin_code } = organization;
    return [
      {
        _id: user._id,
        organization_id: {
          _id,
          organization_name: fullNameFor(world, call.caller.organizationId, id),
          organization_phone_number,
          organization_address_line1,
          organization_address_line2,
          organization_pin_code,
        },
        organization_country,
        organization_state,
        organization_city,
        sn_org_profile: { ie_number: profiles(world).find(p => p.organization === id)?.ie_number },
      },
    ];
  },
};
export default onboarding;
