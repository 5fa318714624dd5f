import type { Allowance, LimitedAction } from '@app/records/people';
import { TIERS } from '../hosted/tiers';
import { Refusal, type Row, table, world } from '../world';
import { profiles, type TierKey } from './profiles';

export const tierOf = (key: TierKey) => TIERS.find(t => t.bucket_key === key)!;

const WEEK = 7;
const MONTH = 30;
/** How often each tier may do an action, and after how many days the count restarts. A tier that isn't listed has no limit. */
const LIMITS: Record<LimitedAction, { days: number } & Partial<Record<TierKey, number>>> = {
  create_rfq: { days: WEEK, basic: 2 },
  sending_a_proposal_enquiry: { days: WEEK, basic: 5 },
  init_chat: { days: WEEK, basic: 5 },
  profile_connect: { days: WEEK, basic: 10 },
  requesting_user_contact_info: { days: MONTH, basic: 5, silver: 20 },
};
export const ACTIONS = Object.keys(LIMITS) as LimitedAction[];

interface UsageRow extends Row {
  organization: string;
  action: LimitedAction;
  /** 0 means unlimited. */
  total_count: number;
  used: number;
  refresh_after: string;
}

export const newUsage = (organization: string, key: TierKey, action: LimitedAction) => ({
  organization,
  action,
  total_count: LIMITS[action][key] ?? 0,
  used: 0,
  refresh_after: new Date(world.now() + LIMITS[action].days * 864e5).toISOString(),
});

export const usage = table<UsageRow>('usage', 3);

/** Gives a business the full allowances of a tier, when it is new or has reached a higher one. */
export function grantAllowances(organization: string, key: TierKey): void {
  for (const old of usage.filter(u => u.organization === organization)) usage.remove(old._id);
  for (const action of ACTIONS) usage.add(newUsage(organization, key, action));
}

function currentUsage(organization: string, action: LimitedAction): UsageRow {
  const row = usage.find(u => u.organization === organization && u.action === action)!;
  while (new Date(row.refresh_after).getTime() <= world.now()) {
    row.used = 0;
    row.refresh_after = new Date(new Date(row.refresh_after).getTime() + LIMITS[action].days * 864e5).toISOString();
  }
  return row;
}

export const allowances = (organization: string): Record<LimitedAction, Allowance> =>
  Object.fromEntries(
    ACTIONS.map(action => {
      const { total_count, used, refresh_after } = currentUsage(organization, action);
      return [action, { total_count, remaining_count: Math.max(0, total_count - used), refresh_after }];
    }),
  ) as Record<LimitedAction, Allowance>;

/** Counts one use of an action, or refuses it once the allowance is used up. */
export function useAllowance(organization: string, action: LimitedAction): void {
  const row = currentUsage(organization, action);
  if (row.total_count && row.used >= row.total_count)
    throw new Refusal(400, 'You have reached your limit for this', { addon_detail: { remaining_count: 0 } });
  row.used++;
}

/** The tier of a business with its allowances, as the app keeps them. */
export function tierRecord(organization: string) {
  const profile = profiles.find(p => p.organization === organization);
  return profile && { buckets: TIERS, current_bucket: tierOf(profile.tier), addon_details: allowances(organization) };
}
