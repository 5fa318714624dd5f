import { INDIA } from './ids';
import { storage } from './storage';

const session = (): string => `${storage.text('accessToken')} ${storage.record('organization')?._id ?? ''}`;

/**
 * Remembers who is signed in and for which business. The returned function says whether both are still the same, so that
 * responses to requests of an earlier session or another business can be ignored.
 */
export function rememberSession(): () => boolean {
  const then = session();
  return () => session() === then;
}

/**
 * The realm of the business that the pages show, sent with every request of a session. Without it the server uses the business that the
 * user opened last, maybe on another phone. Empty until the user has chosen a business.
 */
export const realmInUse = (): string =>
  storage.text('organizationInUse') ||
  (storage.text('userSelectedOrganization') !== 'false' && storage.record('organization')?.realm_identifier) ||
  '';

/**
 * The id of the user under whom the services keep a business's credit and payments: its primary user, once the profile says who requested
 * the KYC, and until then the signed-in user. Some services know that person by `_id`, others by `registry_user_id`.
 */
export const primaryUser = (requester: '_id' | 'registry_user_id', profile = storage.record('sn-org-profile')): string =>
  (profile?.kycRequestedBy?.[requester] && profile.system_user_id) || storage.text('systemUserId');

/** Whether the user represents the business towards its lenders. */
export const isPrimaryUser = (): boolean => {
  const requesterId = storage.record('sn-org-profile')?.kycRequestedBy?._id;
  return !!requesterId && requesterId === storage.record('user_cred')?._id;
};

/** Whether the user borrows and signs for the business: only the primary user does, if the profile names one. */
export const canSignForLender = (): boolean => isPrimaryUser() || !storage.record('sn-org-profile')?.kycRequestedBy?._id;

/** Whether a record belongs to the business in use. */
export const isOwn = ({ organization_id }: { organization_id?: { _id: string } | null }): boolean =>
  !!organization_id && organization_id._id === storage.record('organization')?._id;

/** Whether the business is outside India. */
export function isAbroad(): boolean {
  const country = storage.record('organization')?.organization_country?._id;
  return !!country && country !== INDIA;
}
