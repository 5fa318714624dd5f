import { storage } from '@app/core/storage';
import type { Category, Choice, Country, Paging } from '@app/records/lists';
import type { RequirementFeedQuery } from '@app/records/market';

/** The filters that a page applies to the feed of requirements. */
export interface RequirementFilter {
  selected_reqType?: () => { name: string }[];
  selected_category?: () => Category[];
  selected_sub_category?: () => Category[];
  selected_Country?: () => Country[];
  selected_Trader?: () => Choice[];
}

const ids = (list: readonly { _id: string }[] = []): string[] => list.map(entry => entry._id);

/** The request body for the feed. As long as a guest has set no filter, it names the guest's country. */
export function requirementFeedQuery(
  filter: RequirementFilter,
  { skip, limit, sort, bucket }: Paging & { sort: string; bucket: 'All' | 'Silver' },
): RequirementFeedQuery {
  const type = filter.selected_reqType?.()[0]?.name;
  const category = ids(filter.selected_category?.());
  const sub_category = ids(filter.selected_sub_category?.());
  const country = ids(filter.selected_Country?.());
  const trader_type = (filter.selected_Trader?.() ?? []).map(choice => choice.category_name);
  const do_filter = !!type || [category, sub_category, country, trader_type].some(chosen => chosen.length);
  const guest = !do_filter && storage.text('userMode') === 'Guest' ? storage.record('guestConfiguration')?.country : undefined;
  return {
    skip,
    limit,
    do_filter,
    requirement_type: type ?? 'All',
    category,
    sub_category,
    country: guest ? [guest._id] : country,
    trader_type,
    business_types: [],
    sort,
    bucket,
  };
}
