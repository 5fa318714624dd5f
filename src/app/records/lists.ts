/** One page of a list: the entries and how many there are in all. */
export interface Page<T> {
  data: T[];
  count: number;
}

export interface Country {
  _id: string;
  country_id?: string;
  country_code: string;
  country_name: string;
  phonecode?: string;
  is_default?: boolean;
  currency?: string[];
  languages?: string[];
  currency_default?: string;
}

export interface State {
  _id: string;
  state_name: string;
}

export interface City {
  _id: string;
  city_name: string;
}

export interface Port {
  _id: string;
  name: string;
  city?: string;
  is_default?: boolean;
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
}

export interface Category {
  _id: string;
  category_name: string;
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
