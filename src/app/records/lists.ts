import type { Media } from './people';

/** One page of a list: the entries and how many there are in all. */
export interface Page<T> {
  data: T[];
  count: number;
}
/** The same of a service that may not say how many there are. */
export type OpenPage<T> = Pick<Page<T>, 'data'> & Partial<Page<T>>;

/** Which part of a list: how many entries to pass over, and how many to answer. */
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
  /** Where it lies. */
  state?: State;
}

export interface Port {
  _id: string;
  name: string;
  city?: string;
  is_default?: boolean;
  /** The id of the country in which it lies. */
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
  conversion_factor?: number;
  /** What the amount in the converter is worth in it. */
  converted_amount?: number;
}

export interface Category {
  _id: string;
  category_name: string;
  media?: Media[];
  parent_category?: Category | null;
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

/** A company form, which decides about the papers that a business must show. */
export interface LegalType {
  _id: string;
  legal_type_key: string;
  legal_type_name?: string;
  is_partner?: boolean;
  minDirectorsCount?: number;
  maxDirectorsCount?: number;
}

/** A state that an order's document can be in; a change of state names all three. */
export interface DocumentState {
  stateName: string;
  stateKey: string;
  stateCode: number;
}

/** The texts of one area: a key, then the text in each language. */
export type Words = Record<string, [english: string, hindi: string, malay: string]>;
/** The same where the English text is the key. */
export type Translations = Record<string, readonly [hindi: string, malay: string]>;
