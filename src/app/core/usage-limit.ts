import type { Allowance, BucketDetails, LimitedAction, Tier } from '@app/records/people';
import { tierName } from './names';
import { storage } from './storage';
import { translate } from './words';

/** The tier's allowance for an action. Undefined if there is no limit, which services also send as a total of 0 or less. */
export function allowanceOf(action: LimitedAction): Allowance | undefined {
  const allowance = storage.record('BucketDetails')?.addon_details?.[action];
  return (allowance?.total_count ?? 0) > 0 ? allowance : undefined;
}
export const isUsedUp = (action: LimitedAction): boolean => allowanceOf(action)?.remaining_count === 0;

/** Takes one from the stored allowance after an action, until the server's own count has been loaded. */
export function useAllowance(action: LimitedAction): void {
  const tiers = storage.record('BucketDetails');
  const allowance = tiers?.addon_details?.[action];
  if (!allowance?.remaining_count) return;
  allowance.remaining_count--;
  storage.setRecord('BucketDetails', tiers);
}

/** The business's tier. Undefined right after a sign-in, when the stored record is only a placeholder whose tiers have empty ids. */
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
export const nextTierKey = (tiers?: BucketDetails): string | undefined => nextTier(tiers)?.bucket_key;

/** The next tier, if the business can have it: undefined at the highest tier, and if the next one isn't available yet. */
export function nextTierName(): string | undefined {
  const next = nextTier();
  return next?.bucket_status === 'Upcoming' ? undefined : next?.bucket_name;
}
/** "Become Gold": the label of buttons that lead to the next tier. */
export function nextTierLabel(): string | undefined {
  const tier = nextTierName();
  return tier && translate('become-tier', { tier: tierName(tier) });
}
