import { INDIA } from '@app/core/ids';
import type { DirectorOwnerEntry } from '@app/records/directors';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, once, open } from '../area';
import { ownOrganization, ownProfile, replaceContact, shortName, text } from '../business-forms';
import { confirmAbroad } from '../abroad';
import { businessOf } from '../callers';
import { deed } from '../heard';
import { phoneIn } from '../codes';
import { askWhetherDirector, isDirecting, mayPartWith, takeBackInvitations, tellInvited, tellInvitedBy } from '../invitations';
import { tellLeftOpen } from '../left-open';
import { json, meantFor, partnerPage } from '../partner-page';
import { creditLineOf } from '../seeds/credit-lines';
import { unsealed } from '../sealed';
import { creditReports, statements, viewReport } from '../seeds/credit-checks';
import { type DirectorRow, directors, identityOf, identityPage, viewDirector } from '../seeds/directors';
import { invitedUsers } from '../seeds/invited-users';
import { legalTypesIn } from '../seeds/legal-types';
import { nameOf, notify } from '../seeds/notices';
import { type OrganizationRow, organizations } from '../seeds/organizations';
import { colleagueName, ownRealmOf, staffOf, TERMS_VERSION, type UserRow, users, viewUser } from '../seeds/people';
import { isVerified, profileOf } from '../seeds/profiles';
import { checkOwnerFirst, hasPapers, isBound, scopeFor, setLegalType, signerOf, standFor } from '../seeds/proofs';
import { walletOf } from '../seeds/wallets';
import { recordsSent } from '../sent';
import { newestFirst, refuse, type World } from '../world';
import { endAccountsOf } from './bank-accounts';
import { takeBackRequests } from './network';

/** Names a director. Whoever doesn't work for the business yet is asked when they sign in, and belongs to it once they agree. */
function invite({ world, caller }: Call, organization: string, person: DirectorOwnerEntry, isCaller: boolean): DirectorRow {
  // Colleagues find somebody by the address with which they log in. Under the address of another one nobody could remove them.
  const address = isCaller ? caller.user.user_email.email : text(person.email);
  const email = address.toLowerCase();
  const account = isCaller ? caller.user : users(world).find(u => u.user_email.email === email);
  const member = account?.organizations.includes(organization) ? account : undefined;
  const known = directors(world).find(
    d => d.organization === organization && (d.email.toLowerCase() === email || (!!member && d.toUser === member._id)),
  );
  if (known && isCaller && known.toUser === caller.userId) known.isToConfirm = false;
  if (known && (!isCaller || known.toUser === caller.userId)) return known;
  const { organization_country } = organizations(world).need(organization);
  if (member && organization_country !== INDIA) member.onfido_kyc_status ??= 'Pending';
  if (account && !member) tellInvited(world, organization, email);
  const row = directors(world).add({
    organization,
    toUser: member?._id,
    // There is no other way to part with a colleague whom the business had invited.
    isNew: !!member && !!invitedUsers(world).find(u => u.organization === organization && u.toUser === member._id),
    by: caller.userId,
    firstName: shortName(person.firstName),
    lastName: shortName(person.lastName),
    email: address,
    phone: { phone_number: text(person.phone), country: person.country, ext: text(person.ext) },
  });
  if (member && member !== caller.user) askWhetherDirector(world, row, member);
  return row;
}

/** Abroad a business is verified by its directors. It stays so, and so must one of those who have shown who they are. */
function isOnlyKnown(world: World, director: DirectorRow): boolean {
  const { organization } = director;
  const isKnown = (row: DirectorRow) => {
    const user = users(world).get(row.toUser);
    return !!user && identityOf(user, row) === 'Approved';
  };
  const known = directors(world).filter(row => row.organization === organization && isKnown(row));
  const isAbroad = organizations(world).need(organization).organization_country !== INDIA;
  return isAbroad && profileOf(world, organization).kycStatus === 'Approved' && known.length === 1 && known[0] === director;
}

/**
 * The codes for the money of a business don't go on to somebody who has left it: nobody else could pay anything without them. Whoever
 * signs for it confirms their own phone.
 */
function replaceWalletPhone(world: World, organization: OrganizationRow, { _id, proven_phone }: UserRow): void {
  const phone = organization.organization_transaction_phone_number;
  // A colleague may have typed the code for them. Who has only typed the number of somebody who stays takes nothing from them.
  const number = phone && phoneIn(phone.ext, phone.phone_number);
  if (!number || (phone.by !== _id && number !== proven_phone)) return;
  const signer = signerOf(world, organization);
  // Both may have the one of the office.
  if (signer?.proven_phone === number) return;
  organization.organization_transaction_phone_number = undefined;
  const text = 'It was that of somebody who has left your business. Nothing can be paid before you confirm yours.';
  if (signer)
    notify(world, [signer._id], 'Your wallet needs another phone', text, routingURL.PhoneNumberConfirmationPage, organization._id);
}

/** Also whoever was invited to work for the business without directing it: only so many can be named as directors. */
function removePerson(call: Call) {
  const { world, params, caller } = call;
  call.done = 'has changed';
  const invited = invitedUsers(world).get(params['id']);
  const person = invited ?? directors(world).need(params['id']);
  const organization = ownOrganization(call, person.organization);
  const isPerson = ({ organization: to, toUser, email }: Pick<DirectorRow, 'organization' | 'toUser' | 'email'>): boolean =>
    to === organization._id && (person.toUser ? toUser === person.toUser : !toUser && email.toLowerCase() === person.email.toLowerCase());
  const director = directors(world).find(isPerson);
  const profile = profileOf(world, organization._id);
  const kept = [organization.created_by, isBound(world, profile) ? profile.kycRequestedBy : undefined, caller.userId];
  if (person.toUser && kept.includes(person.toUser)) refuse('This person cannot be removed');
  if (director && isOnlyKnown(world, director))
    refuse('Partners see your business as verified by this person. First another director has to show who they are');
  if (!mayPartWith(world, caller.userId, person, !!director)) refuse('Only the owner can do this');
  if (director) directors(world).remove(director._id);
  // Who is no longer asked to direct the business doesn't get in by an older invitation.
  for (const { _id } of invitedUsers(world).filter(isPerson)) invitedUsers(world).remove(_id);
  // They may have been the last one who hadn't shown who they are.
  confirmAbroad(world, organization._id);
  if (!person.toUser) return {};
  const user = users(world).need(person.toUser);
  // With papers that were refused nobody stands for the business for good.
  if (profile.kycRequestedBy === user._id)
    Object.assign(profile, { kycRequestedBy: undefined, system_user_id: users(world).get(organization.admin_id)?.registry_user_id });
  replaceWalletPhone(world, organization, user);
  takeBackInvitations(world, organization._id, user._id);
  takeBackRequests(world, organization._id, user);
  user.organizations = user.organizations.filter(id => id !== organization._id);
  replaceContact(world, organization, user);
  endAccountsOf(world, organization._id, user);
  tellInvitedBy(world, organization._id, user);
  tellLeftOpen(world, organization._id, user);
  if (user.default_realm_identifier === organization.realm_identifier)
    user.default_realm_identifier = organizations(world).get(user.organizations[0])?.realm_identifier ?? ownRealmOf(user.registry_user_id);
  const [by, who] = [caller.user, user].map(colleagueName);
  const others = staffOf(world, organization._id).filter(id => id !== caller.userId);
  notify(world, others, 'A colleague was removed', `${by} has removed ${who} from your business.`, '', organization._id);
  notify(
    world,
    [user._id],
    'You were removed from a business',
    `${by} has removed you from ${nameOf(world, organization._id, undefined)}.`,
  );
  return {};
}

const kyc: Area = {
  'GET ACC/onboard-business-users/list/:organization': call => {
    const { world, caller, params } = call;
    const profile = profileOf(world, params['organization']);
    const { organization, totalDirectorCount } = profile;
    const rows = directors(world)
      .filter(d => d.organization === organization)
      .map(d => viewDirector(call, d));
    // Others may know that all directors were checked, not who they are, nor who is still missing. Those of a business whose name no paper
    // shows would seem to be the directors of another one.
    if (organization !== caller.organizationId) {
      const states = rows.map(({ invitedUserDetails: { user_kyc_status } }) => user_kyc_status);
      const isShown = isVerified(world, profile) && states.every(state => state === 'Approved');
      return { invitationDataList: isShown ? states.map(user_kyc_status => ({ invitedUserDetails: { user_kyc_status } })) : [] };
    }
    const parent = users(world).get(organizations(world).need(organization).admin_id);
    return { invitationDataList: rows, parentUserDetails: parent && viewUser(parent), totalDirectorCount };
  },
  // Inviting somebody again reminds them.
  'POST ACC/onboard-business-users/invite': call => {
    const { world, body, caller } = call;
    const profile = profileOf(world, businessOf(caller));
    // Whom they name could sign in place of the owner.
    checkOwnerFirst(world, profile, caller.userId);
    // Once somebody stands for a business or directs it, they decide who else does, and not everybody who works there.
    const isLed = !!profile.kycRequestedBy || !!directors(world).find(d => d.organization === profile.organization);
    if (isLed && !isDirecting(world, profile.organization, caller.userId)) refuse('Only the owner can do this');
    if (body.legalTypeId) setLegalType(world, profile, caller.userId, body.legalTypeId);
    const people = recordsSent<DirectorOwnerEntry>(body.ownerData);
    const failed = people.filter(p => text(p.email).startsWith('fail'));
    const invited = people
      .filter(p => !failed.includes(p))
      .map(person => {
        // Whoever is a director themselves stands first.
        const isCaller = body.notADirector === false && person === people[0];
        return { person, row: invite(call, profile.organization, person, isCaller) };
      });
    if (body.totalDirectorCount) profile.totalDirectorCount = Number(body.totalDirectorCount);
    confirmAbroad(world, profile.organization);
    const primary = invited.find(({ person }) => person.isPrimaryUser);
    return {
      // Whoever names others can't prove in their place who they are.
      primaryUserInviteUrl: primary?.row.toUser === caller.userId ? identityPage(call, primary.row._id) : undefined,
      failesUserInvitationsList: failed.length ? failed.map(({ firstName, lastName }) => ({ firstName, lastName })) : undefined,
    };
  },
  'DELETE ACC/onboard-business-users/:id': once(deed(() => ({ own: 'people' }), removePerson)),
  // Only whoever has just applied for credit becomes the one in whose name the business borrows and pays.
  'POST ACC/onboard-business-users/make-user-primary/:organization/:user': call => {
    const { world, caller, params } = call;
    const profile = profileOf(world, ownOrganization(call, params['organization'])._id);
    const hasApplied = profile.pgRequestedBy === caller.userId && creditLineOf(world, profile.organization)?.pgStatus === 'PENDING';
    if (params['user'] !== caller.userId || !hasApplied) refuse('Only whoever has applied for credit can do this');
    // Whoever stands for the business already goes on to sign for it: no colleague takes that away by applying.
    if (scopeFor(world, profile, caller.userId) !== 'business') refuse('Only the owner can do this');
    checkOwnerFirst(world, profile, caller.userId);
    standFor(world, profile, caller.user);
    return {};
  },

  'GET NET/legal-entity-type/get-legal-entity-type-list': ({ world, caller }) => {
    const { organization_country } = organizations(world).need(businessOf(caller));
    return legalTypesIn(world, organization_country);
  },
  'PATCH NET/legal-entity-type': ({ world, caller, body }) => {
    setLegalType(world, profileOf(world, businessOf(caller)), caller.userId, body.legalTypeId);
    return {};
  },

  // A director outside India opens this page from an e-mail or from the app, and comes back by themselves.
  'GET PARTNER/identity/:director': open(({ world, params }) => {
    const { firstName, lastName, organization, toUser } = directors(world).need(unsealed(params['director']));
    return partnerPage({
      title: 'Identity check',
      body: '<p id="who"></p>',
      script: `
meant(${json(meantFor(world, organization, toUser))});
const who = document.getElementById('who');
who.textContent = t('{name}, show your passport and your face.', { name: ${json(`${firstName} ${lastName}`)} });
for (const [label, status, says] of [
  ['Pass', 'Approved', 'Thank you. You can go back to the app now.'],
  ['Fail', 'Declined', 'We could not recognise you. You can go back to the app now.'],
])
  button(label, async () => {
    const answer = await call(location.pathname, { status }).catch(() => null);
    who.textContent = t(answer?.ok ? says : 'Please try again');
    if (answer?.ok) document.getElementById('buttons').remove();
  }, status !== 'Approved');
`,
    });
  }),
  'POST PARTNER/identity/:director': open(({ world, params, body }) => {
    const director = directors(world).need(unsealed(params['director']));
    const { toUser, organization } = director;
    const user = users(world).need(toUser);
    if (body.status === 'Approved') director.isToConfirm = false;
    // The link goes on working. Whoever is known stays known.
    if (user.onfido_kyc_status !== 'Approved') user.onfido_kyc_status = body.status === 'Approved' ? 'Approved' : 'Declined';
    confirmAbroad(world, organization);
    return {};
  }),

  'POST KYC/realm/:realm/user/:user/kyc/statuses': ({ world, caller }) => {
    const profile = caller.organizationId ? profileOf(world, caller.organizationId) : undefined;
    const isOfBusiness = caller.user.user_kyc_status === 'Approved' && !!profile && !hasPapers(world, profile);
    // Whoever reads that they may pay finds no way to what is missing.
    const standing = isOfBusiness ? (profile.kycStatus === 'Pending' ? 'Pending' : '') : caller.user.user_kyc_status;
    const status = { Approved: 'ALLOWED', Pending: 'PENDING' }[standing ?? ''];
    return { data: status ? [{ actionSummary: [{ status }] }] : [] };
  },
  'GET NET/global/fetch-documents': ({ world, caller }) =>
    statements(world)
      .filter(s => s.organization === caller.organizationId)
      .sort(newestFirst)
      .map(({ status, created_at }) => ({ status, created_at })),
  'PATCH NET/kyc-request/bank-statement-action': ({ world, body, caller }) => {
    profileOf(world, businessOf(caller)).bank_statement_action = String(body.bank_statement_action);
    return {};
  },

  'POST KYC/realm/:realm/user/:user/crif/credit-reports': ({ world, caller }) => ({ data: viewReport(world, businessOf(caller)) }),
  'POST KYC/realm/:realm/user/:user/crif/credit-report-answers': ({ world, body, caller }) => {
    const report = creditReports(world).find(r => r.organization === businessOf(caller)) ?? refuse('There is no question to answer');
    if (!body.input?.answer) refuse('Choose an answer');
    report.answered++;
    return { data: viewReport(world, report.organization) };
  },
  'PATCH KYC/realm/:realm/user/:user/crif/credit-reports': () => ({}),
  'PATCH NET/sn-org-profile/crif-status/:id': call => {
    ownProfile(call, call.params['id']).crif_status = String(call.body.crif_status);
    return { message: 'Your business page is up to date' };
  },

  'POST ACC/consents/status': ({ world, body, caller }) =>
    body.key === 'van-creation-version'
      ? { isApproved: !!walletOf(world, businessOf(caller)) }
      : { isApproved: caller.user.terms_version === TERMS_VERSION, current_available_version: TERMS_VERSION },
  'POST ACC/consents': ({ body, caller }) => {
    if (body.approval_status === 'Approved') caller.user.terms_version = String(body.document_version);
    return {};
  },
};
export default kyc;
