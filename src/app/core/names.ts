import type { Category, City, Country, Currency, Language, Port } from '@app/records/lists';
import { language, translate } from './words';

const made = new Map<string, Intl.DisplayNames>();

/** A name in the user's language. In English, and for codes that nobody knows, the record's own name stays. */
function named(type: 'region' | 'currency' | 'language', code: string | undefined, own: string | undefined): string {
  const to = language();
  if (to === 'en' || !code) return own ?? '';
  const key = `${to} ${type}`;
  try {
    if (!made.has(key)) made.set(key, new Intl.DisplayNames(to, { type, fallback: 'none' }));
    return made.get(key)!.of(code) ?? own ?? '';
  } catch {
    return own ?? '';
  }
}

type NamedCountry = Partial<Pick<Country, 'country_code' | 'country_name'>>;

export const countryName = (country?: NamedCountry | null): string => named('region', country?.country_code, country?.country_name);
/** The country beside a port, unless the port lies in another one: goods for Austria arrive in Hamburg. */
export const countryOfPort = (port?: Pick<Port, 'country'> | null, country?: Country | null): Country | undefined =>
  port?.country && country?._id && port.country !== country._id ? undefined : (country ?? undefined);
export const currencyName = (currency?: Currency | null): string => named('currency', currency?.currency_code, currency?.currency_name);

/** For records that keep nothing of a country but its English name. */
export const knownCountry = (country_name: string): string =>
  language() === 'en' ? country_name : countryName({ country_code: (regions ??= englishRegions()).get(country_name), country_name });
let regions: Map<string | undefined, string> | undefined;
function englishRegions(): Map<string | undefined, string> {
  const english = new Intl.DisplayNames('en', { type: 'region', fallback: 'none' });
  const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
  return new Map(letters.flatMap(a => letters.map((b): [string | undefined, string] => [english.of(a + b), a + b])));
}

/** What follows a quantity: "MT", but "× 20 ft", since "1 20 ft" would be read as one number. */
export const countedIn = (unit?: string | null): string => (unit ? (/^[\da-z]/.test(unit) ? '× ' : '') + translate(unit) : '');

/** "Silver", as the user's language writes it. */
export function tierName(name?: string | null): string {
  const key = name?.toLowerCase() ?? '';
  const said = translate(key);
  return said === key ? (name ?? '') : said;
}

/** The languages that businesses speak come by their English names only. */
const LANGUAGES = 'ar as bn zh nl en fr de gu hi id it ja kn ko ms ml mr ne or fa pl pt pa ru si es sw ta te th tr ur vi'.split(' ');
let codes: Map<string | undefined, string> | undefined;
export function languageName(spoken: Language): string {
  const english = new Intl.DisplayNames('en', { type: 'language' });
  // Newer browsers call it Bangla.
  codes ??= new Map([['Bengali', 'bn'], ...LANGUAGES.map((code): [string | undefined, string] => [english.of(code), code])]);
  return named('language', codes.get(spoken.language_name), spoken.language_name);
}

/** "Erode, India". A city that is called like its country isn't named beside it, in whatever language that is. */
export const placeName = (city?: Partial<City> | null, country?: NamedCountry | null): string =>
  [city?.city_name === country?.country_name ? '' : translate(city?.city_name), countryName(country)].filter(Boolean).join(', ');

interface Placed {
  organization_city?: Partial<City>;
  organization_country?: NamedCountry;
}
/** What tells a business from others of similar names: "Exporter · Erode, India". */
export const aboutBusiness = (traderType?: string | null, at?: Placed | null): string =>
  [traderType && translate(traderType), placeName(at?.organization_city, at?.organization_country)].filter(Boolean).join(' · ');

interface Dealing {
  business_categories?: readonly Partial<Category>[];
  business_sub_categories?: readonly Partial<Category>[];
}
/** What a business deals in, as closely as it says. */
export const goodsOf = ({ business_categories: lines, business_sub_categories: goods }: Dealing): string[] =>
  ((goods?.length ? goods : lines) ?? []).flatMap(category => translate(category?.category_name) || []);
/** The first of them, and how many there are besides: "Turmeric, Cumin, Dried chilli + 2". */
export function mainGoods(business: Dealing): string {
  const names = goodsOf(business);
  const more = names.length - 3;
  return names.slice(0, 3).join(', ') + (more > 0 ? ` + ${more}` : '');
}
