import { INDIA } from '@app/core/ids';
import type { Organization, Profile, User } from '@app/records/people';

type UpgradeStep = 'business type' | 'directors' | 'KYC form' | 'benefits';

/** What a business has to do next on its way to a higher tier. */
export function upgradeStep(
  organization: Organization | undefined,
  user: User | undefined,
  hasDirectors: boolean,
  legalType: Profile['legalTypeId'],
): UpgradeStep {
  if (!hasDirectors || !legalType) return 'business type';
  if (organization?.organization_country?._id !== INDIA) return user?.onfido_kyc_status === 'Approved' ? 'benefits' : 'directors';
  const status = user?.user_kyc_status;
  if (status === 'Not Required') return 'directors';
  // null means that the KYC was never asked for; a status that isn't served at all holds nobody up.
  return status === null || status === 'Rejected' ? 'KYC form' : 'benefits';
}
