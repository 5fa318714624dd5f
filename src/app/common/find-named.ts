import { map, type Observable, of, switchMap } from 'rxjs';
import { holds, plain } from '@app/core/holds';
import { countOf } from '@app/core/numbers';
import { language, translate } from '@app/core/words';
import type { ListQuery, Page } from '@app/records/lists';

type Load<T> = (query: ListQuery) => Observable<Page<T>>;

/** Takes what fits out of the whole list; the lowest `place` comes first. */
export const lookThrough = <T>(
  load: Load<T>,
  { skip, limit }: ListQuery,
  fits: (row: T) => boolean,
  place: (row: T) => number = () => 0,
): Observable<Page<T>> =>
  load({ search: '', skip: 0, limit: 500 }).pipe(
    map(({ data }) => {
      const found = data.filter(fits).sort((a, b) => place(a) - place(b));
      return { data: found.slice(skip, skip + limit), count: found.length };
    }),
  );

/** Finds rows by what they say. The platform knows only their English names, so others are looked for here. */
export const findShown =
  <T>(load: Load<T>, ...says: ((row: T) => string | undefined)[]): Load<T> =>
  query =>
    language() === 'en' || !query.search
      ? load(query)
      : lookThrough(load, query, row => says.some(text => holds(text(row), query.search!)));

/** In the order of the names that are shown: the platform sorts them by the English ones. */
export const byShown = <T>(rows: T[], name: (row: T) => string): T[] =>
  language() === 'en' ? rows : [...rows].sort((a, b) => name(a).localeCompare(name(b), language()));

/** States and cities, whose English names are words: shown, sorted and found in the user's language, and found by both. */
export const findTranslated = <T>(load: Load<T>, own: (row: T) => string): Load<T> => {
  const shown = (row: T) => translate(own(row));
  const find = findShown(load, shown, own);
  return query => find(query).pipe(map(page => ({ ...page, data: byShown(page.data, shown) })));
};

/** What many call a city in place of its name. */
const CALLED: Record<string, string> = {
  allahabad: 'Prayagraj', alleppey: 'Alappuzha', bangalore: 'Bengaluru', baroda: 'Vadodara', belgaum: 'Belagavi', bombay: 'Mumbai',
  calcutta: 'Kolkata', calicut: 'Kozhikode', cochin: 'Kochi', gurgaon: 'Gurugram', hubli: 'Hubballi', madras: 'Chennai',
  mangalore: 'Mangaluru', mysore: 'Mysuru', pondicherry: 'Puducherry', saigon: 'Ho Chi Minh City', trichur: 'Thrissur',
  trichy: 'Tiruchirappalli', trivandrum: 'Thiruvananthapuram', tuticorin: 'Thoothukudi', vizag: 'Visakhapatnam',
}; // prettier-ignore

/** Finds cities and ports by their names, else by what people call them. */
export const findPlaces =
  <T>(load: Load<T>): Load<T> =>
  query => {
    const typed = plain(query.search ?? '');
    const called = typed.length > 2 && Object.keys(CALLED).find(name => name.startsWith(typed));
    return load(query).pipe(switchMap(page => (called && !countOf(page) ? load({ ...query, search: CALLED[called] }) : of(page))));
  };
