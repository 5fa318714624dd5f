import type { Category, City, Country, Currency, Language, Port } from '@app/records/lists';
import { language, translate } from './words';

const displayNames = new Map<string, Intl.DisplayNames>();

/** The name for a code in the user's language. In English, and for unknown codes, it is the record's own name. */
function displayName(type: 'region' | 'currency' | 'language', code: string | undefined, own: string | undefined): string {
  const to = language();
  if (to === 'en' || !code) return own ?? '';
  const key = `${to} ${type}`;
  try {
    if (!displayNames.has(key)) displayNames.set(key, new Intl.DisplayNames(to, { type, fallback: 'none' }));
    return displayNames.get(key)!.of(code) ?? own ?? '';
  } catch {
    return own ?? '';
  }
}

type NamedCountry = Partial<Pick<Country, 'country_code' | 'country_name'>>;

export const countryName = (country?: NamedCountry | null): string => displayName('region', country?.country_code, country?.country_name);
/** The country to show beside a port. Undefined if the port is in another country: goods for Austria arrive in Hamburg. */
export const countryOfPort = (port?: Pick<Port, 'country'> | null, country?: Country | null): Country | undefined =>
  port?.country && country?._id && port.country !== country._id ? undefined : (country ?? undefined);
export const currencyName = (currency?: Currency | null): string =>
  displayName('currency', currency?.currency_code, currency?.currency_name);

/** Translates the English name of a country, for records that contain nothing else of it. */
export function translateCountry(country_name: string): string {
  if (language() === 'en') return country_name;
  codesByEnglishName ??= findCodesByEnglishName();
  return countryName({ country_code: codesByEnglishName.get(country_name), country_name });
}
let codesByEnglishName: Map<string | undefined, string> | undefined;
/** Tries all codes of two letters, because browsers have no list of countries. */
function findCodesByEnglishName(): Map<string | undefined, string> {
  const english = new Intl.DisplayNames('en', { type: 'region', fallback: 'none' });
  const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
  return new Map(letters.flatMap(a => letters.map((b): [string | undefined, string] => [english.of(a + b), a + b])));
}

/** The unit after a quantity: "MT", but "× 20 ft", since "1 20 ft" would be read as one number. */
export const unitAfterNumber = (unit?: string | null): string => (unit ? (/^[\da-z]/.test(unit) ? '× ' : '') + translate(unit) : '');

/** The name of a tier, such as "Silver", in the user's language. */
export function tierName(name?: string | null): string {
  const key = name?.toLowerCase() ?? '';
  const translated = translate(key);
  return translated === key ? (name ?? '') : translated;
}

/** The codes of the languages that businesses speak. Their records contain only the English names. */
const LANGUAGES = 'ar as bn zh nl en fr de gu hi id it ja kn ko ms ml mr ne or fa pl pt pa ru si es sw ta te th tr ur vi'.split(' ');
let languageCodes: Map<string | undefined, string> | undefined;
export function languageName(spoken: Language): string {
  const english = new Intl.DisplayNames('en', { type: 'language' });
  // Newer browsers call Bengali "Bangla".
  languageCodes ??= new Map([['Bengali', 'bn'], ...LANGUAGES.map((code): [string | undefined, string] => [english.of(code), code])]);
  return displayName('language', languageCodes.get(spoken.language_name), spoken.language_name);
}

/** "Erode, India". A city with the same name as its country is left out. */
export const placeName = (city?: Partial<City> | null, country?: NamedCountry | null): string =>
  [city?.city_name === country?.country_name ? '' : translate(city?.city_name), countryName(country)].filter(Boolean).join(', ');

interface WithLocation {
  organization_city?: Partial<City>;
  organization_country?: NamedCountry;
}
/** Tells apart businesses with similar names: "Exporter · Erode, India". */
export const aboutBusiness = (traderType?: string | null, at?: WithLocation | null): string =>
  [traderType && translate(traderType), placeName(at?.organization_city, at?.organization_country)].filter(Boolean).join(' · ');

interface WithCategories {
  business_categories?: readonly Partial<Category>[];
  business_sub_categories?: readonly Partial<Category>[];
}
/** The goods that a business trades in: its subcategories, or its categories if it has no subcategories. */
export const goodsOf = ({ business_categories: lines, business_sub_categories: goods }: WithCategories): string[] =>
  ((goods?.length ? goods : lines) ?? []).flatMap(category => translate(category?.category_name) || []);
/** The first three goods and the number of others: "Turmeric, Cumin, Dried chilli + 2". */
export function mainGoods(business: WithCategories): string {
  const names = goodsOf(business);
  const more = names.length - 3;
  return names.slice(0, 3).join(', ') + (more > 0 ? ` + ${more}` : '');
}
