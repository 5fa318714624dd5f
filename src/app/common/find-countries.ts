import { map, type Observable } from 'rxjs';
import { countryCalled } from '@app/core/country-called';
import { likelyFirst } from '@app/core/likely-countries';
import { countryName } from '@app/core/names';
import { language } from '@app/core/words';
import type { Country, ListQuery, Page } from '@app/records/lists';
import type { WebService } from '@app/services/web.service';

/** They come in the order of their English names. */
const byName = (countries: Country[]): Country[] =>
  language() === 'en' ? countries : [...countries].sort((a, b) => countryName(a).localeCompare(countryName(b), language()));

/**
 * Countries by what the user types: first the one that is called so ("UAE"), then those whose name begins with it. The platform
 * knows only their English names, so others are looked for here.
 */
export function findCountries(web: WebService, query: ListQuery & { search: string }): Observable<Page<Country>> {
  const wanted = query.search.trim().toLowerCase();
  if (!wanted) return web.getCountry(query).pipe(map(page => ({ ...page, data: likelyFirst(byName(page.data)) })));
  const called = countryCalled(wanted);
  const place = (c: Country) => (c.country_code === called ? 0 : countryName(c).toLowerCase().startsWith(wanted) ? 1 : 2);
  const inOrder = (found: Country[]) => found.sort((a, b) => place(a) - place(b));
  if (language() === 'en' && !called) return web.getCountry(query).pipe(map(page => ({ ...page, data: inOrder([...page.data]) })));
  return web.getCountry({ search: '', skip: 0, limit: 500 }).pipe(
    map(({ data }) => {
      const found = data.filter(c => !place(c) || [countryName(c), c.country_name].some(name => name.toLowerCase().includes(wanted)));
      return { data: inOrder(found).slice(query.skip, query.skip + query.limit), count: found.length };
    }),
  );
}
