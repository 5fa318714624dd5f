import { routingURL } from '@app/services/routing-navigation.modal';

type Value = string | number | boolean | null | undefined;

/** Encodes a value as exactly one segment of a path: it can't add segments, parameters or a query. */
export const segment = (value: string | number): string => {
  const text = String(value);
  // URLs resolve "." and ".." even when the dots are encoded.
  return text === '.' || text === '..' ? '-' : encodeURIComponent(text);
};

/** A path whose inserted values stay one segment each: path`/room/${id}`. */
export const path = (texts: TemplateStringsArray, ...values: (string | number)[]): string =>
  texts.reduce((all, text, i) => all + segment(values[i - 1]) + text);

export type Query = Record<string, Value | readonly Value[]>;

/** A query string. Absent values are left out, empty texts are sent, a list repeats its key and an empty list sends nothing. */
export function query(values: Query): string {
  const parts = Object.entries(values).flatMap(([key, value]) =>
    [value]
      .flat()
      .filter(v => v !== undefined && v !== null)
      .map(v => `${encodeURIComponent(key)}=${encodeURIComponent(String(v))}`),
  );
  return parts.length ? '?' + parts.join('&') : '';
}

export const pick = <T extends Query>(values: T, ...keys: (keyof T & string)[]): Query =>
  Object.fromEntries(keys.map(key => [key, values[key]]));

/** Removes empty texts, for services that would search for an empty value. */
export const withoutEmptyTexts = (values: Query): Query => Object.fromEntries(Object.entries(values).filter(([, value]) => value !== ''));

/** The name of a business in the form that URLs contain. */
export const slug = (name: string | null | undefined): string => (name ?? '').replace(/\s/g, '-').toLowerCase();

/** The page of a business: `nav.navigateForward(businessPage(profile._id, organization_name))`. */
export const businessPage = (id: string, name?: string | null): string[] =>
  [`/${routingURL.ProfileDetailPage}`, id, slug(name)].filter(Boolean);
