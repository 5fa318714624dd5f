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
  const typed = normalizeForSearch(query.search);
  if (!typed) return web.getCountry(query).pipe(map(page => ({ ...page, data: likelyFirst(sortByShownName(page.data, countryName)) })));

  const codeOfShortName = codeByInformalName(typed);
  const hasShortName = (country: Country) => country.country_code === codeOfShortName;
  const rank = (country: Country) => {
    if (hasShortName(country)) return 0;
    return normalizeForSearch(countryName(country)).startsWith(typed) ? 1 : 2;
  };
  if (language() === 'en' && !codeOfShortName)
    return web.getCountry(query).pipe(map(page => ({ ...page, data: [...page.data].sort((a, b) => rank(a) - rank(b)) })));

  const isMatch = (country: Country) =>
    hasShortName(country) || matchesSearch(countryName(country), typed) || matchesSearch(country.country_name, typed);
  return filterLocally(q => web.getCountry(q), query, isMatch, rank);
}
