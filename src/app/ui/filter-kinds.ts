import type { Category, Choice, Country } from '@app/records/lists';

export interface RequirementType {
  _id: number;
  name: string;
  key: string;
}

/** The chosen values of each kind of filter, for lists of requirements, products or businesses. `business_type`: trader types. */
export interface BusinessFilterSelection {
  requirement_type: readonly RequirementType[];
  category: readonly Category[];
  sub_category: readonly Category[];
  country: readonly Country[];
  business_type: readonly Choice[];
}
export type FilterKind = keyof BusinessFilterSelection;

/**
 * The label of each kind, and the input of `BusinessCommonFilterPage` that takes its chosen values. A new kind also needs a line in the
 * queries of the lists, such as `requirementFeedQuery`.
 */
export const FILTERS = {
  requirement_type: { word: 'demand-type', input: 'prev_selected_reqtype' },
  category: { word: 'category', input: 'prev_selected_category' },
  sub_category: { word: 'sub-category', input: 'prev_selected_subcategory' },
  country: { word: 'country', input: 'prev_selected_country' },
  business_type: { word: 'Trader type', input: 'prev_selected_traderType' },
} as const satisfies Record<FilterKind, object>;
export const FILTER_KINDS = Object.keys(FILTERS) as FilterKind[];

/** A value of any kind. Which field holds its name depends on the kind. */
export interface FilterValue {
  _id: string | number;
  name?: string;
  key?: string;
  category_name?: string;
  country_name?: string;
  country_code?: string;
}

/** A selection with the values that `valuesOf` returns for each kind. */
export const selectionOf = (valuesOf: (kind: FilterKind) => readonly FilterValue[]) =>
  Object.fromEntries(FILTER_KINDS.map(kind => [kind, valuesOf(kind)])) as unknown as BusinessFilterSelection;
export const NO_FILTER = selectionOf(() => []);

export const isFilterSet = (selection: BusinessFilterSelection): boolean => FILTER_KINDS.some(kind => selection[kind].length);
export const idsOf = (chosen: readonly { _id: string }[]): string[] => chosen.map(({ _id }) => _id);
