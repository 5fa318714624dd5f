import { organizations } from '../businesses/organizations';
import { publicProfiles, profileOf } from '../businesses/profiles';
import { pageOf, type Reader } from '../endpoint';
import { createBlockTest } from '../feed/reports';
import { readIds } from '../read-input';
import { newestFirst } from '../world';
import { isPublicItem, items, type ItemRow } from './items';
import { isPublicRequirement, requirements } from './requirements';

/** An entry of feeds and searches: a product, a requirement, or a business that deals in them. */
export interface FeedEntry {
  _id: string;
  organization: string;
  categories: string[];
  sub_categories: string[];
}

function unblocked<T extends FeedEntry>(reader: Reader, kind: string, rows: T[]): T[] {
  const isBlocked = createBlockTest(reader);
  return rows.filter(({ _id, organization }) => !isBlocked(kind, _id, organization));
}
/** All products, requirements and businesses that others may find, without what the reader has blocked. */
export const publicItems = (reader: Reader) => unblocked(reader, 'sn-items', items.filter(isPublicItem));
export const publicRequirements = (reader: Reader) => unblocked(reader, 'sn-requirement', requirements.filter(isPublicRequirement));
export const publicBusinesses = (reader: Reader) =>
  unblocked(
    reader,
    'sn-org-profile',
    publicProfiles().map(p => ({ ...p, categories: p.business_categories, sub_categories: p.business_sub_categories })),
  );

/** Returns a test for the filters that a page sends. Pages have different names for the same filters. */
export function filterBy(sent: Record<string, unknown>): (row: FeedEntry) => boolean {
  const idsIn = (...names: string[]) => names.flatMap(name => readIds(sent[name]));
  const categoryIds = idsIn('category', 'categories', 'category_ids');
  const subCategoryIds = idsIn('sub_category', 'sub_categories', 'sub_category_ids');
  const countries = idsIn('country', 'countries');
  const states = idsIn('state');
  const cities = idsIn('city');
  const traderTypes = idsIn('trader_type');
  const matchesAny = (wanted: string[], ...own: (string | undefined)[]) => !wanted.length || own.some(id => wanted.includes(id!));
  return ({ organization, categories, sub_categories }) => {
    const { organization_country, organization_state, organization_city } = organizations.need(organization);
    const { trader_type, tier } = profileOf(organization);
    return (
      matchesAny(categoryIds, ...categories) &&
      matchesAny(subCategoryIds, ...sub_categories) &&
      matchesAny(countries, organization_country) &&
      matchesAny(states, organization_state) &&
      matchesAny(cities, organization_city) &&
      matchesAny(traderTypes, trader_type) &&
      (sent['bucket'] !== 'Silver' || tier !== 'basic')
    );
  };
}

/**
 * One page of a feed. The app first requests what matches the reader's own categories, and then, with `apply_preference` false, everything
 * else. Together the two lists show each entry once.
 */
export function feedPage<T extends FeedEntry>(reader: Reader, sent: Record<string, unknown>, all: T[]): { rows: T[]; count: number } {
  const own = reader.caller?.organizationId ? profileOf(reader.caller.organizationId) : undefined;
  const hasCommon = (a: string[] = [], b: string[]) => b.some(id => a.includes(id));
  // Without `do_filter`, the country in the request is the user's own, which isn't where they look for partners.
  const matching = all.filter(filterBy(sent['do_filter'] === false ? { ...sent, country: [], countries: [] } : sent));
  const relevance = ({ sub_categories }: T) => Number(hasCommon(own?.business_sub_categories, sub_categories));
  if ([sent['sort'], sent['sort_key']].includes('relevance')) matching.sort((a, b) => relevance(b) - relevance(a));
  const preference = sent['do_filter'] ? undefined : sent['apply_preference'];
  if (typeof preference !== 'boolean') return { rows: pageOf(matching, sent).data, count: matching.length };
  const chosen = matching.filter(({ categories }) => hasCommon(own?.business_categories, categories) === preference);
  // The second list continues the first one, so its count includes both. Guests have no first list.
  return { rows: pageOf(chosen, sent).data, count: preference && own ? chosen.length : matching.length };
}

/** One product for each line, those in highest demand or supply first. */
export function topItems(reader: Reader, type: string): ItemRow[] {
  const best = new Map<string, { item: ItemRow; weight: number }>();
  for (const item of publicItems(reader).sort(newestFirst)) {
    const line = item.product_line;
    if (!line || best.has(line)) continue;
    const weight =
      type === 'Buy'
        ? requirements.filter(r => r.product_line === line && r.type === 'Buy' && isPublicRequirement(r)).length
        : items.filter(i => i.product_line === line).length;
    best.set(line, { item, weight });
  }
  return [...best.values()].sort((a, b) => b.weight - a.weight).map(b => b.item);
}
