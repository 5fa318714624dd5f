import { storage } from '@app/core/storage';
import type { Category, Choice, Country, Paging } from '@app/records/lists';
import type { RequirementFeedQuery } from '@app/records/market';

/** What a page narrows the feed of requirements to. */
export interface RequirementFilter {
  selected_reqType?: { name: string }[];
  selected_category?: Category[];
  selected_sub_category?: Category[];
  selected_Country?: Country[];
  selected_Trader?: Choice[];
}

const ids = (list: readonly { _id: string }[] = []): string[] => list.map(entry => entry._id);

/** What the feed is asked for. Guests see their own country until they choose for themselves. */
export function requirementFeedQuery(
  filter: RequirementFilter,
  { skip, limit, sort, bucket }: Paging & { sort: string; bucket: 'All' | 'Silver' },
): RequirementFeedQuery {
  const { selected_reqType, selected_category, selected_sub_category, selected_Country, selected_Trader } = filter;
  const lists = [selected_reqType, selected_category, selected_sub_category, selected_Country, selected_Trader];
  const do_filter = lists.some(list => list?.length);
  const guest = !do_filter && storage.text('userMode') === 'Guest' ? storage.record('guestConfiguration')?.country : undefined;
  return {
    skip,
    limit,
    do_filter,
    requirement_type: selected_reqType?.[0]?.name ?? 'All',
    category: ids(selected_category),
    sub_category: ids(selected_sub_category),
    country: guest ? [guest._id] : ids(selected_Country),
    trader_type: (selected_Trader ?? []).map(choice => choice.category_name),
    business_types: [],
    sort,
    bucket,
  };
}
