import type { UserOrganization } from '@app/records/sign-in';
import { viewOrganization } from '../businesses/organizations';
import { profiles } from '../businesses/profiles';
import { viewProfile } from '../businesses/profiles.view';
import { asCaller, newToken } from '../callers';
import type { Caller, PlatformOrigin } from '../endpoint';
import { viewInvitations } from './invitations';
import { type UserRow, viewUser } from './people';

const viewProfileOf = (here: PlatformOrigin, caller: Caller, organization: string) => {
  const profile = profiles.find(p => p.organization === organization);
  return profile && viewProfile({ ...here, caller }, profile);
};

/** The response to a sign-in, which the app stores. */
export function signInResponse(here: PlatformOrigin, user: UserRow) {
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
        snOrgProfileData: viewProfileOf(here, { ...caller, organizationId: id }, id),
      })),
      ...viewInvitations(here, user),
    ] as UserOrganization[],
  };
}

/** The three records that the app reloads regularly to stay up to date. Without `last_login_at` it asks for the user's name. */
export function userData(here: PlatformOrigin, caller: Caller) {
  const { last_login_at, ...user } = viewUser(caller.user);
  return {
    user: caller.user.unnamed ? user : { ...user, last_login_at },
    organization: caller.organizationId ? viewOrganization(here, caller.organizationId) : undefined,
    snOrgProfile: caller.organizationId ? viewProfileOf(here, caller, caller.organizationId) : undefined,
  };
}
