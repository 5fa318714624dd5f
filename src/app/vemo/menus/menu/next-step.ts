import { storage } from '@app/core/storage';
import { currentTier, nextTierName } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { upgradeStep } from '@app/services/util/tier-upgrade';

/** What brings a business on, in words. */
export interface NextStep {
  leadsTo: 'login' | 'KYC' | 'tier';
  title: string;
  text: string;
  button: string;
  /** The present tier and the one that the step is on the way to. */
  tier?: string;
  next?: string;
}

/**
 * The next step of whoever uses the phone; nothing when there is none. The KYC comes before a higher tier. `isInCheck`: they have applied
 * for that already.
 */
export function storedNextStep(isInCheck = false): NextStep | undefined {
  const tiers = storage.record('BucketDetails');
  const tier = currentTier()?.bucket_name;
  const next = nextTierName();
  const step = (leadsTo: NextStep['leadsTo'], title: string, text: string, button: string): NextStep => {
    const names = { tier: translate(next?.toLowerCase() ?? '') };
    return { leadsTo, title: translate(title, names), text: translate(text, names), button: translate(button), tier, next };
  };

  if (!storage.has('accessToken')) return step('login', 'log-in-to-trade', 'log-in-to-trade-text', 'log-in');
  const user = storage.record('user_cred');
  // Whether the directors are known is asked on the way.
  const way = upgradeStep(storage.record('organization'), user, true, storage.record('sn-org-profile')?.legalTypeId);
  const isChecked = way === 'benefits' || (way === 'directors' && user?.user_kyc_status === 'Not Required');
  if (!isChecked && user?.user_kyc_status === 'Rejected') return step('KYC', 'kyc-was-refused', 'kyc-was-refused-text', 'send-kyc-again');
  if (!isChecked) return step('KYC', next ? 'complete-kyc-to-become' : 'complete-kyc', 'complete-kyc-text', 'complete-kyc');
  if (!next) return undefined;
  if (isInCheck) return step('tier', 'application-in-check', 'application-in-check-text', 'see-the-steps');
  const isUsedUp = Object.values(tiers?.addon_details ?? {}).some(limit => limit.total_count && !limit.remaining_count);
  return step('tier', 'become-tier', isUsedUp ? 'limits-are-used-up' : 'become-tier-text', 'see-the-steps');
}
