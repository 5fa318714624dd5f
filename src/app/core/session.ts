import { INDIA } from './ids';
import { storage } from './storage';

const session = (): string => `${storage.text('accessToken')} ${storage.record('organization')?._id ?? ''}`;

/**
 * Remembers who is signed in and for which business. What it returns tells later whether that still holds: the answer
 * to a question of an ended session, or of the business before, must change nothing.
 */
export function rememberSession(): () => boolean {
  const then = session();
  return () => session() === then;
}

/**
 * The realm of the business that the pages show, which every request names. Left to itself the platform takes the one that the
 * user has opened last, be it on another phone. Whoever has still to choose works for none.
 */
export const realmInUse = (): string =>
  storage.text('organizationInUse') ||
  (storage.text('userSelectedOrganization') !== 'false' && storage.record('organization')?.realm_identifier) ||
  '';

/** The business's primary user when the profile names, by this member, who asked for its KYC; else the signed-in user. */
export const primaryUser = (requester: '_id' | 'registry_user_id', profile = storage.record('sn-org-profile')): string =>
  (profile?.kycRequestedBy?.[requester] && profile.system_user_id) || storage.text('systemUserId');

/**
 * Who stands for the business towards its lenders. Only this person signs and borrows: the platform refuses everybody else. What
 * a loan for a trade is made of, and where it is repaid, the app shows to nobody else either.
 */
export const isPrimaryUser = (): boolean => {
  const asked = storage.record('sn-org-profile')?.kycRequestedBy?._id;
  return !!asked && asked === storage.record('user_cred')?._id;
};

/** Whether something belongs to the business in use: a requirement, a product, a post, a business page. */
export const isOwn = ({ organization_id }: { organization_id?: { _id: string } | null }): boolean =>
  !!organization_id && organization_id._id === storage.record('organization')?._id;

/** A business outside India gets its credit from a partner, who takes the application themselves. */
export function isAbroad(): boolean {
  const country = storage.record('organization')?.organization_country?._id;
  return !!country && country !== INDIA;
}
