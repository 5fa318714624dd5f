import { storage } from '@app/core/storage';
import type { Paging } from '@app/records/lists';
import type { RequirementFeedQuery } from '@app/records/market';
import { type BusinessFilterSelection, idsOf, isFilterSet } from '@app/ui/filter-kinds';

/** The request body for the feed. As long as a guest has set no filter, it names the guest's country. */
export function requirementFeedQuery(
  filter: BusinessFilterSelection,
  { skip, limit, sort, bucket }: Paging & { sort: string; bucket: 'All' | 'Silver' },
): RequirementFeedQuery {
  const do_filter = isFilterSet(filter);
  const guestCountry = !do_filter && storage.text('userMode') === 'Guest' ? storage.record('guestConfiguration')?.country : undefined;
  return {
    skip,
    limit,
    do_filter,
    requirement_type: filter.requirement_type[0]?.name ?? 'All',
    category: idsOf(filter.category),
    sub_category: idsOf(filter.sub_category),
    country: idsOf(guestCountry ? [guestCountry] : filter.country),
    trader_type: filter.business_type.map(choice => choice.category_name),
    business_types: [],
    sort,
    bucket,
  };
}
