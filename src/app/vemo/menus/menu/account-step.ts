import { storage } from '@app/core/storage';
import { currentTier, isUsedUp, nextTierName } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import type { LimitedAction } from '@app/records/people';
import { upgradeStep } from '@app/services/util/tier-upgrade';

/** The next step suggested to a business, with its texts. */
export interface AccountStep {
  leadsTo: 'login' | 'KYC' | 'tier';
  title: string;
  text: string;
  button: string;
  currentTier?: string;
  nextTier?: string;
}

/** The next step for the current user, if any: log in, complete the KYC, then apply for a higher tier. */
export function nextAccountStep(hasApplied = false): AccountStep | undefined {
  const tierName = currentTier()?.bucket_name;
  const nextTier = nextTierName();
  // In the texts, {tier} is the next tier.
  const step = (leadsTo: AccountStep['leadsTo'], title: string, text: string, button: string): AccountStep => {
    const names = { tier: translate(nextTier?.toLowerCase() ?? '') };
    return {
      leadsTo,
      title: translate(title, names),
      text: translate(text, names),
      button: translate(button),
      currentTier: tierName,
      nextTier,
    };
  };

  if (!storage.has('accessToken')) return step('login', 'log-in-to-trade', 'log-in-to-trade-text', 'log-in');
  const user = storage.record('user_cred');
  // Assumes that the directors are known; `KycNavigation` checks that when the user goes on.
  const kycStep = upgradeStep(storage.record('organization'), user, true, storage.record('sn-org-profile')?.legalTypeId);
  const isKycDone = kycStep === 'benefits' || (kycStep === 'directors' && user?.user_kyc_status === 'Not Required');
  if (!isKycDone && user?.user_kyc_status === 'Rejected') return step('KYC', 'kyc-was-refused', 'kyc-was-refused-text', 'send-kyc-again');
  if (!isKycDone) return step('KYC', nextTier ? 'complete-kyc-to-become' : 'complete-kyc', 'complete-kyc-text', 'complete-kyc');
  if (!nextTier) return undefined;
  if (hasApplied) return step('tier', 'application-in-check', 'application-in-check-text', 'see-the-steps');
  const hasUsedUp = (Object.keys(storage.record('BucketDetails')?.addon_details ?? {}) as LimitedAction[]).some(isUsedUp);
  return step('tier', 'become-tier', hasUsedUp ? 'limits-are-used-up' : 'become-tier-text', 'see-the-steps');
}
