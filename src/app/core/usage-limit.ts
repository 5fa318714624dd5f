import type { BucketDetails, LimitedAction, Tier } from '@app/records/people';
import { tierName } from './names';
import { storage } from './storage';
import { translate } from './words';

/** Whether the tier's allowance for an action is used up. A total of 0 means that there is no limit. */
export function isUsedUp(action: LimitedAction): boolean {
  const allowance = storage.record('BucketDetails')?.addon_details?.[action];
  return !!allowance?.total_count && allowance.remaining_count === 0;
}

/** Counts what has just been done, until the platform's own count is here. */
export function useAllowance(action: LimitedAction): void {
  const tiers = storage.record('BucketDetails');
  const allowance = tiers?.addon_details?.[action];
  if (!allowance?.remaining_count) return;
  allowance.remaining_count--;
  storage.setRecord('BucketDetails', tiers);
}

/** The business's tier. Nothing while there is only the record that a sign-in starts with, whose tiers have empty ids. */
export function currentTier(): Tier | undefined {
  const tier = storage.record('BucketDetails')?.current_bucket;
  return tier?._id === '' ? undefined : tier;
}

/** Silver and every tier above it. */
export const isAboveBasic = (tier?: Pick<Tier, 'bucket_name'>): boolean => !!tier && tier.bucket_name !== 'Basic';

function nextTier(tiers = storage.record('BucketDetails')): Tier | undefined {
  const next = tiers?.current_bucket?.extension?.next_bucket_name;
  return next ? tiers?.buckets?.find(b => b.bucket_name === next) : undefined;
}
/** The key of the tier after the present one, which every upgrade button passes on. */
export const nextTierKey = (tiers?: BucketDetails): string | undefined => nextTier(tiers)?.bucket_key;

/** The tier that the business can have next. Nothing after the highest one, or before one that the platform has yet to open. */
export function nextTierName(): string | undefined {
  const next = nextTier();
  return next?.bucket_status === 'Upcoming' ? undefined : next?.bucket_name;
}
/** "Become Gold", on the buttons that lead there. */
export function becomeNextTier(): string | undefined {
  const tier = nextTierName();
  return tier && translate('become-tier', { tier: tierName(tier) });
}
