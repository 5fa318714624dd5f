import { INDIA } from '@app/core/ids';
import type { UserOrganization } from '@app/records/sign-in';
import { nameOf, organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { organizationFor } from '../businesses/profiles.view';
import type { PlatformOrigin } from '../endpoint';
import { fillSentence } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { directors } from '../verification/directors';
import { refuse } from '../world';
import { invitedUsers } from './invited-users';
import { fullName, type UserRow, users } from './people';

/** Whether an invitation is still open and for this e-mail address, which is in lower case. */
export const isOpenFor = (email: string, invitation: { email: string; toUser?: string }): boolean =>
  !invitation.toUser && invitation.email.toLowerCase() === email;

interface Invitation {
  organization: string;
  by?: string;
  isDirector: boolean;
}

/** The open invitations to a user's e-mail address, from businesses that want them as a director or a colleague. */
function invitationsTo({ user_email, organizations: own }: UserRow): Invitation[] {
  const isOpen = (row: { email: string; organization: string; toUser?: string }): boolean =>
    isOpenFor(user_email.email, row) && !own.includes(row.organization);
  const found = new Map<string, Invitation>();
  for (const { organization, by } of invitedUsers.filter(isOpen)) found.set(organization, { organization, by, isDirector: false });
  for (const { organization, by } of directors.filter(isOpen)) found.set(organization, { organization, by, isDirector: true });
  return [...found.values()];
}

/** Notifies the users with that e-mail address of an invitation. */
export function notifyInvited(organization: string, email: string): void {
  const people = users.filter(u => u.user_email.email === email && !u.organizations.includes(organization));
  const text = fillSentence('{name} asks you to join. You can answer when you next log in.', { name: nameOf(organization) });
  notify(
    people.map(u => u._id),
    'Invitation to join',
    text,
  );
}

/** The invitations in the response to a sign-in, among the user's own businesses: who invites them, and as what. */
export const viewInvitations = (here: PlatformOrigin, user: UserRow): UserOrganization[] =>
  invitationsTo(user).map(({ organization, by, isDirector }): UserOrganization => {
    const inviter = users.get(by ?? organizations.need(organization).admin_id);
    return {
      organization_id: organizationFor(here, profileOf(organization)),
      invitation: { by: inviter ? fullName(inviter) : '', email: inviter?.user_email.email ?? '', isDirector },
    };
  });

/** Accepts an invitation, which adds the user to the business, or declines it. */
export function answerInvitation(user: UserRow, organization: string, isAccepted: boolean): void {
  const invitation = invitationsTo(user).find(i => i.organization === organization);
  if (!invitation) {
    // The app retries when the response to the same answer was lost.
    if (user.organizations.includes(organization) === isAccepted) return;
    return refuse(isAccepted ? 'This invitation is no longer open' : 'You have answered already');
  }
  const { email } = user.user_email;
  for (const table of [directors, invitedUsers])
    for (const row of table.filter(row => row.organization === organization && isOpenFor(email, row)))
      if (isAccepted) row.toUser = user._id;
      else table.remove(row._id);
  if (!isAccepted) {
    notify(organization, 'Invitation declined', fillSentence('{name} does not want to join your business.', { name: email }));
    return;
  }
  const { realm_identifier, organization_country } = organizations.need(organization);
  if (!user.organizations.length) user.default_realm_identifier = realm_identifier;
  user.organizations.push(organization);
  if (invitation.isDirector && organization_country !== INDIA) user.onfido_kyc_status ??= 'Pending';
}
