import { INDIA } from '@app/core/ids';
import { named } from '@app/core/marks';
import type { UserOrganization } from '@app/records/sign-in';
import { routingURL } from '@app/services/routing-navigation.modal';
import { confirmAbroad } from './abroad';
import type { Call } from './area';
import { businessOf } from './callers';
import { hasTwin } from './partners';
import { type DirectorRow, directors } from './seeds/directors';
import type { Here } from './seeds/files';
import { invitedUsers } from './seeds/invited-users';
import { nameOf, notify } from './seeds/notices';
import { organizations } from './seeds/organizations';
import { colleagueName, fullName, staffOf, type UserRow, users } from './seeds/people';
import { organizationFor, profileOf } from './seeds/profiles';
import { refuse, type World } from './world';

interface Invitation {
  organization: string;
  by?: string;
  isDirector: boolean;
}

/** Which businesses have named this address, as a director or to work with them. Nobody belongs to one before they have agreed. */
function invitationsTo(world: World, { user_email, organizations: own }: UserRow): Invitation[] {
  const isOpen = ({ email, organization, toUser }: { email: string; organization: string; toUser?: string }): boolean =>
    !toUser && email.toLowerCase() === user_email.email && !own.includes(organization);
  const found = new Map<string, Invitation>();
  for (const { organization, by } of invitedUsers(world).filter(isOpen)) found.set(organization, { organization, by, isDirector: false });
  for (const { organization, by } of directors(world).filter(isOpen)) found.set(organization, { organization, by, isDirector: true });
  return [...found.values()];
}

/** Whoever has an account hears of it there. */
export function tellInvited(world: World, organization: string, email: string): void {
  const people = users(world).filter(u => u.user_email.email === email && !u.organizations.includes(organization));
  const said = `${nameOf(world, organization, undefined)} asks you to join. You can answer when you next log in.`;
  notify(
    world,
    people.map(u => u._id),
    'Invitation to join',
    said,
    '',
    undefined,
    { topic: `${organization} asks to join` },
  );
}

/**
 * Abroad a business is verified by its directors, so whoever is only said to be one says so themselves. One in India may still move
 * there, and may have waited for this to hand in the papers.
 */
export function askWhetherDirector(world: World, row: DirectorRow, user: UserRow): void {
  row.isToConfirm = true;
  const isInIndia = organizations(world).need(row.organization).organization_country === INDIA;
  const asked = `${nameOf(world, row.organization, undefined)} has named you as its director.`;
  if (isInIndia && user.user_kyc_status) {
    // Whoever is known stands in its list at once.
    notify(world, [user._id], 'Do you direct this business?', `${asked} Please write to us if this is not right.`, '', row.organization);
    return;
  }
  const said = `${asked} Please confirm it by showing who you are.`;
  notify(
    world,
    [user._id],
    'Do you direct this business?',
    said,
    isInIndia ? routingURL.MenuPage : routingURL.DirectorsKycVerificationPage,
    row.organization,
  );
}

/** So many are answered at one login. The next ones come once some of these are gone. */
const MOST = 10;
/**
 * As a sign-in answers them, among the user's own businesses: who asks, and for what. Anybody can invite somebody, from as many businesses as they
 * like, and with pages of text in any of these keep them from ever getting in: their phone has no room for that.
 */
export function viewInvitations(here: Here, user: UserRow): UserOrganization[] {
  const all = invitationsTo(here.world, user);
  const asked = new Map<string | undefined, number>();
  for (const { by } of all) asked.set(by, (asked.get(by) ?? 0) + 1);
  const shown = all.sort((a, b) => asked.get(a.by)! - asked.get(b.by)!).slice(0, MOST);
  for (const row of directors(here.world).filter(d => d.email.toLowerCase() === user.user_email.email))
    row.isRead ||= shown.some(({ organization }) => organization === row.organization);
  return shown.map(({ organization, by, isDirector }) => {
    const asks = users(here.world).get(by ?? organizations(here.world).need(organization).admin_id);
    const { _id, id, organization_name, display_name, realm_identifier, ...business } = organizationFor(
      here,
      profileOf(here.world, organization),
    );
    const { organization_country, organization_state, organization_city, organization_currency } = business;
    return {
      organization_id: {
        ...{ _id, id, organization_name, display_name, realm_identifier },
        ...{ organization_country, organization_state, organization_city, organization_currency },
      },
      invitation: {
        by: asks ? named(fullName(asks)) : '',
        email: asks?.user_email.email ?? '',
        isDirector,
        hasTwin: hasTwin(here.world, undefined, organization),
      },
    };
  });
}

/** Whether somebody speaks for all who work for a business: its owner, who signs for it, and its directors. */
export const isDirecting = (world: World, organization: string, userId: string): boolean =>
  [organizations(world).need(organization).admin_id, profileOf(world, organization).kycRequestedBy].includes(userId) ||
  !!directors(world).find(d => d.organization === organization && d.toUser === userId);
/** Those of them who work for it. */
export const directingStaff = (world: World, organization: string): string[] =>
  staffOf(world, organization).filter(id => isDirecting(world, organization, id));
/** Whether somebody leaves it to them to decide. Where nobody speaks for a business, everybody has to be trusted. */
export function isLedByOthers({ world, caller }: Pick<Call, 'world' | 'caller'>): boolean {
  const directing = directingStaff(world, businessOf(caller));
  return !!directing.length && !directing.includes(caller.userId);
}
/** Nobody who was only asked in throws out others. What they have asked themselves they take back. */
export const mayPartWith = (
  world: World,
  userId: string,
  { organization, by, toUser }: Pick<DirectorRow, 'organization' | 'by' | 'toUser'>,
  isDirector: boolean,
): boolean => isDirecting(world, organization, userId) || (!isDirector && (!toUser || by === userId));

/** Whoever has to leave lets nobody in any more, least of all themselves under another address. */
export function takeBackInvitations(world: World, organization: string, by: string): void {
  for (const table of [directors(world), invitedUsers(world)])
    for (const row of table.filter(invited => invited.organization === organization && invited.by === by && !invited.toUser))
      table.remove(row._id);
}
/** Who had joined by then stays, and may be the same person under another address. Whoever knows their colleagues looks who that is. */
export function tellInvitedBy(world: World, organization: string, by: UserRow): void {
  const came = [...directors(world).filter(({ isNew }) => !!isNew), ...invitedUsers(world).all()].filter(
    row => row.organization === organization && row.by === by._id,
  );
  const staff = staffOf(world, organization);
  const name = colleagueName(by);
  const { created_by: opener } = organizations(world).need(organization);
  for (const id of staff) {
    const { user_email, proven_phone } = users(world).need(id);
    const isInvited = came.some(({ toUser }) => toUser === id);
    // Whoever gets the codes of both is one person, whoever has asked them in.
    if (!isInvited && (id === opener || !proven_phone || proven_phone !== by.proven_phone)) continue;
    const done = isInvited ? 'has invited' : 'shares a phone with';
    const text = `${name} ${done} ${user_email.email}, who still works for your business. Please check who that is.`;
    const others = staff.filter(one => one !== id);
    notify(world, others, 'Check who works for you', text, routingURL.UserInviteListPage, organization);
  }
}

/** Lets the user into the business, or takes back what it has asked. */
export function answerInvitation(world: World, user: UserRow, organization: string, isAccepted: boolean): void {
  const invitation = invitationsTo(world, user).find(i => i.organization === organization);
  // An answer can get lost, and is given again then.
  if (!invitation) {
    const isMember = user.organizations.includes(organization);
    if (isAccepted && !isMember) refuse('This invitation is no longer open');
    // Whoever has joined without hearing so must not believe that they have declined.
    if (!isAccepted && isMember) refuse('You have answered already');
    return;
  }
  const { email } = user.user_email;
  const isMeant = (row: { email: string; organization: string; toUser?: string }): boolean =>
    !row.toUser && row.organization === organization && row.email.toLowerCase() === email;
  for (const table of [directors(world), invitedUsers(world)])
    for (const row of table.filter(isMeant))
      if (isAccepted) row.toUser = user._id;
      else table.remove(row._id);
  if (!isAccepted) {
    notify(world, organization, 'Invitation declined', `${email} does not want to join your business.`);
    return;
  }
  // Any colleague may have asked them, also one who has left since.
  notify(world, organization, 'New colleague', `${email} works for your business now.`);
  const { realm_identifier, organization_country } = organizations(world).need(organization);
  for (const row of directors(world).filter(d => d.organization === organization && d.toUser === user._id)) {
    row.isNew = true;
    // Their phone may still show that they were only asked to work there.
    if (!row.isRead) askWhetherDirector(world, row, user);
  }
  if (!user.organizations.length) user.default_realm_identifier = realm_identifier;
  user.organizations.push(organization);
  if (invitation.isDirector && organization_country !== INDIA) user.onfido_kyc_status ??= 'Pending';
  // They may have shown who they are for another business.
  confirmAbroad(world, organization);
}
