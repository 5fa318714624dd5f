import type { UserOrganization } from '@app/records/sign-in';
import type { Caller, Here } from '../area';
import { viewOrganization } from '../businesses/organizations';
import { profiles } from '../businesses/profiles';
import { viewProfile } from '../businesses/profiles.view';
import { asCaller, newToken } from '../callers';
import { viewInvitations } from './invitations';
import { type UserRow, viewUser } from './people';

const profileIn = (here: Here, caller: Caller, organization: string) => {
  const profile = profiles.find(p => p.organization === organization);
  return profile && viewProfile({ ...here, caller }, profile);
};

/** What a sign-in answers, and what the app stores of it. */
export function signedInAs(here: Here, user: UserRow) {
  const caller = asCaller(user);
  return {
    access_token: newToken(user),
    user: viewUser(user),
    realm_identifier: caller.realm,
    owner_user_id: user.registry_user_id,
    organization: caller.organizationId ? viewOrganization(here, caller.organizationId) : undefined,
    userOrganizations: [
      ...user.organizations.map(id => ({
        organization_id: viewOrganization(here, id),
        snOrgProfileData: profileIn(here, { ...caller, organizationId: id }, id),
      })),
      ...viewInvitations(here, user),
    ] as UserOrganization[],
  };
}

/** The three records that the app fetches again and again to stay up to date. */
export function userData(here: Here, caller: Caller) {
  const { last_login_at, ...user } = viewUser(caller.user);
  return {
    user: caller.user.unnamed ? user : { ...user, last_login_at },
    organization: caller.organizationId ? viewOrganization(here, caller.organizationId) : undefined,
    snOrgProfile: caller.organizationId ? profileIn(here, caller, caller.organizationId) : undefined,
  };
}
