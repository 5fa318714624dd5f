import { map, type Observable } from 'rxjs';
import { countryCalled } from '@app/core/country-called';
import { holds, plain } from '@app/core/holds';
import { likelyFirst } from '@app/core/likely-countries';
import { countryName } from '@app/core/names';
import { language } from '@app/core/words';
import type { Country, ListQuery, Page } from '@app/records/lists';
import type { WebService } from '@app/services/web.service';
import { byShown, lookThrough } from './find-named';

/**
 * Countries by what the user types: first the one that is called so ("UAE"), then those whose name begins with it. The platform
 * knows only their English names, so others are looked for here.
 */
export function findCountries(web: WebService, query: ListQuery & { search: string }): Observable<Page<Country>> {
  const wanted = plain(query.search);
  if (!wanted) return web.getCountry(query).pipe(map(page => ({ ...page, data: likelyFirst(byShown(page.data, countryName)) })));
  const called = countryCalled(wanted);
  const place = (c: Country) => (c.country_code === called ? 0 : plain(countryName(c)).startsWith(wanted) ? 1 : 2);
  if (language() === 'en' && !called)
    return web.getCountry(query).pipe(map(page => ({ ...page, data: [...page.data].sort((a, b) => place(a) - place(b)) })));
  const fits = (c: Country) => !place(c) || [countryName(c), c.country_name].some(name => holds(name, wanted));
  return lookThrough(q => web.getCountry(q), query, fits, place);
}
