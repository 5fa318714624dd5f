import { page, type Reader } from '../area';
import { organizations } from '../businesses/organizations';
import { openProfiles, profileOf } from '../businesses/profiles';
import { blocksOf } from '../feed/reports';
import { listOf } from '../sent';
import { newestFirst } from '../world';
import { isOffered, items, type StoredItem } from './items';
import { isWanted, requirements } from './requirements';

/** What feeds and searches find: products, requirements, and the businesses that deal in them. */
export interface Listed {
  _id: string;
  organization: string;
  categories: string[];
  sub_categories: string[];
}

function unblocked<T extends Listed>(reader: Reader, kind: string, rows: T[]): T[] {
  const isBlocked = blocksOf(reader);
  return rows.filter(({ _id, organization }) => !isBlocked(kind, _id, organization));
}
/** All products, requirements and businesses that others may find, without what the reader has blocked. */
export const offered = (reader: Reader) => unblocked(reader, 'sn-items', items.filter(isOffered));
export const wanted = (reader: Reader) => unblocked(reader, 'sn-requirement', requirements.filter(isWanted));
export const dealers = (reader: Reader) =>
  unblocked(
    reader,
    'sn-org-profile',
    openProfiles().map(p => ({ ...p, categories: p.business_categories, sub_categories: p.business_sub_categories })),
  );

/** Whether something fits what a page asks for. Each page has its own names for the same. */
export function fitting(sent: Record<string, unknown>): (row: Listed) => boolean {
  const asked = (...names: string[]) => names.flatMap(name => listOf(sent[name]));
  const goods = asked('category', 'categories', 'category_ids');
  const kinds = asked('sub_category', 'sub_categories', 'sub_category_ids');
  const [countries, states, cities, traders] = [asked('country', 'countries'), asked('state'), asked('city'), asked('trader_type')];
  const any = (wanted: string[], ...has: (string | undefined)[]) => !wanted.length || has.some(id => wanted.includes(id!));
  return ({ organization, categories, sub_categories }) => {
    const { organization_country, organization_state, organization_city } = organizations.need(organization);
    const { trader_type, tier } = profileOf(organization);
    return (
      any(goods, ...categories) &&
      any(kinds, ...sub_categories) &&
      any(countries, organization_country) &&
      any(states, organization_state) &&
      any(cities, organization_city) &&
      any(traders, trader_type) &&
      (sent['bucket'] !== 'Silver' || tier !== 'basic')
    );
  };
}

/**
 * One part of a feed. It shows first what the reader deals in, then, asked again without the preference, everything else: so the two
 * lists make one, and nothing comes twice.
 */
export function feed<T extends Listed>(reader: Reader, sent: Record<string, unknown>, all: T[]): { rows: T[]; count: number } {
  const own = reader.caller?.organizationId ? profileOf(reader.caller.organizationId) : undefined;
  const deals = (goods: string[] = [], of: string[]) => of.some(id => goods.includes(id));
  // Guests name their own country until they filter. It isn't where they look for partners.
  const fits = all.filter(fitting(sent['do_filter'] === false ? { ...sent, country: [], countries: [] } : sent));
  const suits = ({ sub_categories }: T) => Number(deals(own?.business_sub_categories, sub_categories));
  if ([sent['sort'], sent['sort_key']].includes('relevance')) fits.sort((a, b) => suits(b) - suits(a));
  const preference = sent['do_filter'] ? undefined : sent['apply_preference'];
  if (typeof preference !== 'boolean') return { rows: page(fits, sent).data, count: fits.length };
  const chosen = fits.filter(({ categories }) => deals(own?.business_categories, categories) === preference);
  return { rows: page(chosen, sent).data, count: preference && own ? chosen.length : fits.length };
}

/** One product for each line: what is bought most, or offered most. */
export function topItems(reader: Reader, type: string): StoredItem[] {
  const best = new Map<string, { item: StoredItem; weight: number }>();
  for (const item of offered(reader).sort(newestFirst)) {
    const line = item.product_line;
    if (!line || best.has(line)) continue;
    const weight =
      type === 'Buy'
        ? requirements.filter(r => r.product_line === line && r.type === 'Buy' && isWanted(r)).length
        : items.filter(i => i.product_line === line).length;
    best.set(line, { item, weight });
  }
  return [...best.values()].sort((a, b) => b.weight - a.weight).map(b => b.item);
}
