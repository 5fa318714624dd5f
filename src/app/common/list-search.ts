import { map, type Observable, of, switchMap } from 'rxjs';
import { matchesSearch, normalizeForSearch } from '@app/core/search-match';
import { countOf } from '@app/core/numbers';
import { language, translate } from '@app/core/words';
import type { ListQuery, Page } from '@app/records/lists';

// The `find…` functions take the call that loads a list, and return one whose search finds more.

type Load<T> = (query: ListQuery) => Observable<Page<T>>;

/** Loads the whole list and filters it in the app. Rows with the lowest `rank` come first. */
export const filterLocally = <T>(
  load: Load<T>,
  { skip, limit }: ListQuery,
  isMatch: (row: T) => boolean,
  rank: (row: T) => number = () => 0,
): Observable<Page<T>> =>
  load({ search: '', skip: 0, limit: 5000 }).pipe(
    map(({ data }) => {
      const found = data.filter(isMatch).sort((a, b) => rank(a) - rank(b));
      return { data: found.slice(skip, skip + limit), count: found.length };
    }),
  );

/** Searches rows by their displayed text. The platform knows only English names, so other languages are searched here. */
export const findByShownText =
  <T>(load: Load<T>, ...texts: ((row: T) => string | undefined)[]): Load<T> =>
  query => {
    const { search } = query;
    if (language() === 'en' || !search) return load(query);
    return filterLocally(load, query, row => texts.some(text => matchesSearch(text(row), search)));
  };

/** Sorts rows by their displayed names, because the platform sorts them by the English ones. */
export const sortByShownName = <T>(rows: T[], name: (row: T) => string): T[] =>
  language() === 'en' ? rows : [...rows].sort((a, b) => name(a).localeCompare(name(b), language()));

/**
 * For states and cities, whose names are translated like words: shows and sorts them in the user's language, and finds
 * them by either name.
 */
export const findTranslated = <T>(load: Load<T>, name: (row: T) => string): Load<T> => {
  const shown = (row: T) => translate(name(row));
  const find = findByShownText(load, shown, name);
  return query => find(query).pipe(map(page => ({ ...page, data: sortByShownName(page.data, shown) })));
};

/** Old and informal names of cities. */
const INFORMAL_CITY_NAMES: Record<string, string> = {
  allahabad: 'Prayagraj', alleppey: 'Alappuzha', bangalore: 'Bengaluru', baroda: 'Vadodara', belgaum: 'Belagavi', bombay: 'Mumbai',
  calcutta: 'Kolkata', calicut: 'Kozhikode', cochin: 'Kochi', gurgaon: 'Gurugram', hubli: 'Hubballi', madras: 'Chennai',
  mangalore: 'Mangaluru', mysore: 'Mysuru', pondicherry: 'Puducherry', saigon: 'Ho Chi Minh City', trichur: 'Thrissur',
  trichy: 'Tiruchirappalli', trivandrum: 'Thiruvananthapuram', tuticorin: 'Thoothukudi', vizag: 'Visakhapatnam',
}; // prettier-ignore

/** Finds cities and ports by their names. If there are none, it tries the old and informal names. */
export const findPlaces =
  <T>(load: Load<T>): Load<T> =>
  query => {
    const typed = normalizeForSearch(query.search ?? '');
    const informalName = typed.length > 2 && Object.keys(INFORMAL_CITY_NAMES).find(name => name.startsWith(typed));
    return load(query).pipe(
      switchMap(page => {
        if (!informalName || countOf(page)) return of(page);
        return load({ ...query, search: INFORMAL_CITY_NAMES[informalName] });
      }),
    );
  };
