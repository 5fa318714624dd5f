import type { Media } from './people';

/** One page of a list: the entries and how many there are in all. */
export interface Page<T> {
  data: T[];
  count: number;
}
/** A page from a service that may leave out the total. */
export type UncountedPage<T> = Pick<Page<T>, 'data'> & Partial<Page<T>>;

/** Which part of a list to return: how many entries to skip, and how many to return. */
export type Paging = { skip: number; limit: number };
export type ListQuery = { search?: string } & Paging;

export interface Country {
  _id: string;
  country_id?: string;
  country_code: string;
  country_name: string;
  phonecode?: string;
  is_default?: boolean;
  currency?: string[];
  languages?: string[];
  currency_default?: boolean;
}

export interface State {
  _id: string;
  state_name: string;
}

export interface City {
  _id: string;
  city_name: string;
  state?: State;
}

export interface Port {
  _id: string;
  name: string;
  city?: string;
  is_default?: boolean;
  /** The id of the port's country. */
  country?: string;
}

export interface Unit {
  _id: string;
  unit_code: string;
  unit_description?: string;
}

export interface Currency {
  _id: string;
  currency_code: string;
  currency_name?: string;
  /** What one unit of this currency is worth in the business's own. */
  conversion_factor?: number;
  /** The amount in the currency converter, converted to this currency. */
  converted_amount?: number;
}

export interface Category {
  _id: string;
  category_name: string;
  media?: Media[];
  /** Some services send a list. */
  parent_category?: Category | Category[] | null;
}

/** An entry of a master list: trader types, incoterms, order types … */
export interface Choice {
  _id: string;
  category_name: string;
}

export interface Word {
  word: string;
  variants: { language: string; value: string }[];
}

export interface Language {
  _id: string;
  language_name: string;
}

export interface PaymentMode {
  _id: string;
  payment_mode_name: string;
}

/** A legal form, such as a partnership. It decides which documents a business must provide. */
export interface LegalType {
  _id: string;
  legal_type_key: string;
  legal_type_name?: string;
  is_partner?: boolean;
  minDirectorsCount?: number;
  maxDirectorsCount?: number;
}

/** A state of an order's document. A status update sends all three fields. */
export interface DocumentState {
  stateName: string;
  stateKey: string;
  stateCode: number;
}

/** The texts of one area: a key, then the text in each language. */
export type Words = Record<string, [english: string, hindi: string, malay: string]>;
/** The same, with the English text as the key. */
export type Translations = Record<string, readonly [hindi: string, malay: string]>;
