import type { Reader } from '../area';
import { profileOf } from '../businesses/profiles';

/** The order in which what the reader deals in comes first. */
export function bestFirst<T extends { sub_categories: string[] }>({ caller }: Reader, rows: T[]): void {
  if (!caller?.organizationId) return;
  const deals = profileOf(caller.organizationId).business_sub_categories;
  const fits = (row: T) => Number(row.sub_categories.some(c => deals.includes(c)));
  rows.sort((a, b) => fits(b) - fits(a));
}

/**
 * Feeds show first what the reader deals in, then, asked again without the preference, everything else. So the two lists
 * make one, and nothing comes twice.
 */
export function byPreference<T extends { categories: string[] }>(
  { caller }: Reader,
  rows: T[],
  preference: unknown,
): { rows: T[]; count: number } {
  if (typeof preference !== 'boolean' || !caller?.organizationId) return { rows: preference === true ? [] : rows, count: rows.length };
  const own = profileOf(caller.organizationId).business_categories;
  const chosen = rows.filter(row => row.categories.some(c => own.includes(c)) === preference);
  return { rows: chosen, count: preference ? chosen.length : rows.length };
}
