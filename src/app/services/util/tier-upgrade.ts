import { INDIA } from '@app/core/ids';
import type { Organization, Profile, User } from '@app/records/people';

type UpgradeStep = 'business type' | 'directors' | 'KYC form' | 'benefits';

/** The next step of a business towards a higher membership tier. */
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
  // `null` means that the KYC was never requested. A missing status (`undefined`) doesn't block the upgrade.
  return status === null || status === 'Rejected' ? 'KYC form' : 'benefits';
}
