// Who stands behind a business: its directors and their identity checks, its legal type, its bank statement and its credit report.

import { INDIA } from '@app/core/ids';
import type { DirectorOwnerEntry } from '@app/records/directors';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ownOrganization, ownProfile } from '../businesses/business-forms';
import { organizations } from '../businesses/organizations';
import { profileOf, type ProfileRow } from '../businesses/profiles';
import { businessOf } from '../callers';
import { creditLineOf } from '../credit/credit-lines';
import { type Area, type Call, allowGuests } from '../endpoint';
import { OTHER_COUNTRIES, legalTypes } from '../lists/legal-types';
import { walletOf } from '../money/wallets';
import { notify } from '../notices/notices';
import { notifyInvited } from '../people/invitations';
import { invitedUsers } from '../people/invited-users';
import { personalRealmOf, TERMS_VERSION, users, viewUser } from '../people/people';
import { unsealed } from '../sealed';
import { readObjects, readText, UNREADABLE } from '../read-input';
import { newestFirst, refuse, world } from '../world';
import { creditReports, statements, viewReport } from './credit-checks';
import { type DirectorRow, directors, identityCheckUrl, viewDirector } from './directors';
import { identityCheckPage } from './identity.page';
import { scopeFor, makeSigner } from './proofs';

/** Names a director. A person who doesn't work for the business yet is asked at their next sign-in, and joins it by accepting. */
function addDirector({ caller }: Call, organization: string, person: DirectorOwnerEntry, isCaller: boolean): DirectorRow {
  const email = readText(person.email).toLowerCase();
  const account = isCaller ? caller.user : users.find(u => u.user_email.email === email);
  const member = account?.organizations.includes(organization) ? account : undefined;
  const known = directors.find(
    d => d.organization === organization && (d.email.toLowerCase() === email || (!!member && d.toUser === member._id)),
  );
  if (known && (!isCaller || known.toUser === caller.userId)) return known;
  if (member && organizations.need(organization).organization_country !== INDIA) member.onfido_kyc_status ??= 'Pending';
  if (account && !member) notifyInvited(organization, email);
  return directors.add({
    organization,
    toUser: member?._id,
    by: caller.userId,
    firstName: readText(person.firstName),
    lastName: readText(person.lastName),
    email: readText(person.email),
    phone: { phone_number: readText(person.phone), country: person.country, ext: readText(person.ext) },
  });
}

/** Approves a business outside India once all of its directors have proven their identity. */
function approveForeignBusiness(organization: string): void {
  const { organization_country, admin_id } = organizations.need(organization);
  const profile = profileOf(organization);
  const people = directors.filter(d => d.organization === organization).map(d => users.get(d.toUser));
  const isComplete = people.length >= (profile.totalDirectorCount ?? 1) && people.every(u => u?.onfido_kyc_status === 'Approved');
  if (organization_country === INDIA || profile.kycStatus === 'Approved' || !isComplete) return;
  const directorUsers = people.flatMap(user => user ?? []);
  for (const user of directorUsers) user.user_kyc_status = 'Approved';
  const owner = users.get(admin_id) ?? directorUsers[0];
  Object.assign(profile, { kycStatus: 'Approved', kycVerifiedOn: world.isoNow() });
  if (!profile.kycRequestedBy) makeSigner(profile, owner);
  const text = 'All directors are verified. You can now become Silver or apply for credit.';
  notify(organization, 'Your business is verified', text, routingURL.DirectorsKycVerificationPage);
}

/** The legal type decides which documents are needed, so only the person who submits them may change it. */
function setLegalType({ caller }: Call, profile: ProfileRow, id: unknown): void {
  const { legal_type_key } = legalTypes.need(id);
  if (legal_type_key !== profile.legal_type && scopeFor(profile, caller.userId) !== 'business') refuse('Only the owner can do this');
  profile.legal_type = legal_type_key;
}

const kyc: Area = {
  'GET ACC/onboard-business-users/list/:organization': call => {
    const { caller, params } = call;
    const { organization, totalDirectorCount } = profileOf(params['organization']);
    const rows = directors.filter(d => d.organization === organization).map(d => viewDirector(call, d));
    // Others may only know that the directors were checked, not who they are.
    if (organization !== caller.organizationId)
      return { invitationDataList: rows.map(r => ({ invitedUserDetails: { user_kyc_status: r.invitedUserDetails?.user_kyc_status } })) };
    const parent = users.get(organizations.need(organization).admin_id);
    return { invitationDataList: rows, parentUserDetails: parent && viewUser(parent), totalDirectorCount };
  },
  // Inviting the same person again adds no second entry.
  'POST ACC/onboard-business-users/invite': (call: Call<'inviteDirectors'>) => {
    const { body, caller } = call;
    const profile = profileOf(businessOf(caller));
    const people = readObjects<DirectorOwnerEntry>(body.ownerData);
    // Addresses that begin with "fail" can't be invited, to see what the app then shows.
    const failed = people.filter(p => readText(p.email).startsWith('fail'));
    const invited = people
      .filter(p => !failed.includes(p))
      .map(person => {
        // If the caller is a director, their own entry comes first.
        const isCaller = body.notADirector === false && person === people[0];
        return { person, row: addDirector(call, profile.organization, person, isCaller) };
      });
    if (body.totalDirectorCount) profile.totalDirectorCount = Number(body.totalDirectorCount);
    if (body.legalTypeId) setLegalType(call, profile, body.legalTypeId);
    approveForeignBusiness(profile.organization);
    const primary = invited.find(({ person }) => person.isPrimaryUser);
    return {
      primaryUserInviteUrl: primary?.row.toUser === caller.userId ? identityCheckUrl(call, primary.row._id) : undefined,
      failesUserInvitationsList: failed.length ? failed.map(({ firstName, lastName }) => ({ firstName, lastName })) : undefined,
    };
  },
  // Removes a person who was invited to work for the business, or named as its director.
  'DELETE ACC/onboard-business-users/:id': call => {
    const { params, caller } = call;
    const person = invitedUsers.get(params['id']) ?? directors.need(params['id']);
    const organization = ownOrganization(call, person.organization);
    const protectedUsers = [organization.created_by, profileOf(organization._id).kycRequestedBy, caller.userId];
    if (person.toUser && protectedUsers.includes(person.toUser)) refuse('This person cannot be removed');
    // The same person may be in both lists.
    const isSamePerson = (row: { organization: string; email: string }) =>
      row.organization === organization._id && row.email.toLowerCase() === person.email.toLowerCase();
    for (const table of [directors, invitedUsers]) for (const { _id } of table.filter(isSamePerson)) table.remove(_id);
    approveForeignBusiness(organization._id);
    if (!person.toUser) return {};
    const user = users.need(person.toUser);
    // The wallet's codes went to their phone, so the business must confirm another number.
    if (organization.organization_transaction_phone_number?.by === user._id) organization.organization_transaction_phone_number = undefined;
    user.organizations = user.organizations.filter(id => id !== organization._id);
    if (user.default_realm_identifier === organization.realm_identifier)
      user.default_realm_identifier = organizations.get(user.organizations[0])?.realm_identifier ?? personalRealmOf(user.registry_user_id);
    return {};
  },
  // The user who has applied for credit signs for the business from now on, unless a colleague already does.
  'POST ACC/onboard-business-users/make-user-primary/:organization/:user': call => {
    const { caller, params } = call;
    const profile = profileOf(ownOrganization(call, params['organization'])._id);
    const hasApplied = profile.pgRequestedBy === caller.userId && creditLineOf(profile.organization)?.pgStatus === 'PENDING';
    if (params['user'] !== caller.userId || !hasApplied) refuse('Only the person who applied for credit can do this');
    if (scopeFor(profile, caller.userId) !== 'business') refuse('Only the owner can do this');
    makeSigner(profile, caller.user);
    return {};
  },

  'GET NET/legal-entity-type/get-legal-entity-type-list': ({ caller }) => {
    const { organization_country } = organizations.need(businessOf(caller));
    const known = legalTypes.filter(t => t.country === organization_country);
    return known.length ? known : legalTypes.filter(t => t.country === OTHER_COUNTRIES);
  },
  'PATCH NET/legal-entity-type': (call: Call<'updateLegalType'>) => {
    setLegalType(call, profileOf(businessOf(call.caller)), call.body.legalTypeId);
    return {};
  },

  'GET PARTNER/identity/:director': identityCheckPage,
  'POST PARTNER/identity/:director': allowGuests<{ status: string }>(({ params, body }) => {
    const user = users.need(directors.need(unsealed(params['director'])).toUser);
    user.onfido_kyc_status = body.status === 'Approved' ? 'Approved' : 'Declined';
    approveForeignBusiness(directors.need(unsealed(params['director'])).organization);
    return {};
  }),

  'POST KYC/realm/:realm/user/:user/kyc/statuses': ({ caller }) => {
    const status = { Approved: 'ALLOWED', Pending: 'PENDING' }[caller.user.user_kyc_status ?? ''];
    return { data: status ? [{ actionSummary: [{ status }] }] : [] };
  },
  'GET NET/global/fetch-documents': ({ caller }) =>
    statements
      .filter(s => s.organization === caller.organizationId)
      .sort(newestFirst)
      .map(({ status, created_at }) => ({ status, created_at })),
  'PATCH NET/kyc-request/bank-statement-action': ({ body, caller }: Call<'updateBankStatementSkip'>) => {
    profileOf(businessOf(caller)).bank_statement_action = String(body.bank_statement_action);
    return {};
  },

  'POST KYC/realm/:realm/user/:user/crif/credit-reports': ({ caller }) => ({ data: viewReport(businessOf(caller)) }),
  'POST KYC/realm/:realm/user/:user/crif/credit-report-answers': ({ body, caller }: Call<'getCbReportQuestionary'>) => {
    const report = creditReports.find(r => r.organization === businessOf(caller)) ?? refuse('You have answered already');
    if (!body.answer) refuse(UNREADABLE);
    report.answered++;
    return { data: viewReport(report.organization) };
  },
  'PATCH KYC/realm/:realm/user/:user/crif/credit-reports': () => ({}),
  'PATCH NET/sn-org-profile/crif-status/:id': (call: Call<'crifScoreStoreProfile'>) => {
    ownProfile(call, call.params['id']).crif_status = String(call.body.crif_status);
    return { message: 'Your business page is saved' };
  },

  // Whoever has a wallet has agreed to its terms.
  'POST ACC/consents/status': ({ body, caller }: Call<'getVanConsentStatusV1'>) =>
    body.key === 'van-creation-version'
      ? { isApproved: !!walletOf(businessOf(caller)) }
      : { isApproved: caller.user.terms_version === TERMS_VERSION, current_available_version: TERMS_VERSION },
  'POST ACC/consents': ({ body, caller }: Call<'saveTermsCondition'>) => {
    if (body.approval_status === 'Approved') caller.user.terms_version = String(body.document_version);
    return {};
  },
};
export default kyc;
