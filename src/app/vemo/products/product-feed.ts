import { map, type Observable } from 'rxjs';
import { PagedList } from '@app/core/paged-list';
import { countSoFar, preferredFirst } from '@app/core/preferred-first';
import { storage } from '@app/core/storage';
import type { Paging } from '@app/records/lists';
import type { ItemRecord, ProductFeedQuery } from '@app/records/market';
import { idsOf, isFilterSet, NO_FILTER } from '@app/ui/filter-kinds';

type Load = (part: Paging, apply_preference: boolean) => Observable<{ datas: ItemRecord[] }>;

/** The products of all businesses: first what suits the user's own, then everything else. */
export class ProductFeed extends PagedList<ItemRecord> {
  constructor(load: Load, limit: number, isPreferenceWanted?: () => boolean) {
    const paged = (part: Paging, apply_preference: boolean) =>
      load(part, apply_preference).pipe(map(({ datas }) => ({ data: datas, count: countSoFar(part, datas) })));
    super(preferredFirst(paged, isPreferenceWanted), limit);
  }
}

/** The query for the product feed. Without a filter it contains the country of a guest. */
export function productFeedQuery(part: Paging, apply_preference: boolean, filter = NO_FILTER, sort_key = ''): ProductFeedQuery {
  const do_filter = isFilterSet(filter) || !!sort_key;
  const guestCountry = storage.text('userMode') === 'Guest' ? storage.record('guestConfiguration')?.country : undefined;
  return {
    do_filter,
    categories: idsOf(filter.category),
    sub_categories: idsOf(filter.sub_category),
    countries: idsOf(!do_filter && guestCountry ? [guestCountry] : filter.country),
    business_types: [],
    trader_type: filter.business_type.map(choice => choice.category_name),
    sort_key,
    skip: part.skip,
    limit: part.limit,
    apply_preference,
  };
}
