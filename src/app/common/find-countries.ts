import { map, type Observable } from 'rxjs';
import { codeByInformalName } from '@app/core/informal-country-names';
import { matchesSearch, normalizeForSearch } from '@app/core/search-match';
import { likelyFirst } from '@app/core/likely-countries';
import { countryName } from '@app/core/names';
import { language } from '@app/core/words';
import type { Country, ListQuery, Page } from '@app/records/lists';
import type { WebService } from '@app/services/web.service';
import { sortByShownName, filterLocally } from './list-search';

/**
 * Searches countries: first the one with that short name ("UAE"), then those whose name begins with the text. The
 * platform knows only English names, so other languages are searched here.
 */
export function findCountries(web: WebService, query: ListQuery & { search: string }): Observable<Page<Country>> {
  const wanted = normalizeForSearch(query.search);
  if (!wanted) return web.getCountry(query).pipe(map(page => ({ ...page, data: likelyFirst(sortByShownName(page.data, countryName)) })));
  const informalCode = codeByInformalName(wanted);
  const rank = (c: Country) => (c.country_code === informalCode ? 0 : normalizeForSearch(countryName(c)).startsWith(wanted) ? 1 : 2);
  if (language() === 'en' && !informalCode)
    return web.getCountry(query).pipe(map(page => ({ ...page, data: [...page.data].sort((a, b) => rank(a) - rank(b)) })));
  const isMatch = (c: Country) => !rank(c) || [countryName(c), c.country_name].some(name => matchesSearch(name, wanted));
  return filterLocally(q => web.getCountry(q), query, isMatch, rank);
}
