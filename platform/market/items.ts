import type { ItemRecord } from '@app/records/market';
import { profileOf } from '../businesses/profiles';
import { viewOwner } from '../businesses/profiles.view';
import type { Reader } from '../endpoint';
import { type StoredMedia, viewMedia } from '../files';
import { viewCategory } from '../lists/categories';
import { countries } from '../lists/countries';
import { currencies } from '../lists/currencies';
import { productLines } from '../lists/product-lines';
import { units } from '../lists/units';
import { table } from '../world';

/** A product that one business offers. */
export interface ItemRow {
  _id: string;
  organization: string;
  item_name: string;
  /** The kind of goods, from the platform's own list. */
  product_line?: string;
  item_type: string;
  status: 'Active' | 'Inactive';
  item_long_description: string;
  categories: string[];
  sub_categories: string[];
  hs_code?: string;
  price?: number;
  unit?: string;
  currency?: string;
  /** Where it is made. */
  countries: string[];
  media: StoredMedia[];
  collection?: string;
  created_at: string;
  /** Deleted products are in no list, but enquiries about them still show what they were. */
  deleted?: boolean;
}

export interface CollectionRow {
  _id: string;
  organization: string;
  collection_name: string;
}

export const collections = table<CollectionRow>('collection', 52);

export const items = table<ItemRow>('item', 51);

export const CIF = '(CIF) Cost, Insurance, and Freight';
export const FOB = '(FOB) Free Onboard';

/** A product as every response contains it. */
export function viewItem(reader: Reader, item: ItemRow): ItemRecord {
  const unit = units.get(item.unit);
  const currency = currencies.get(item.currency);
  const subCategories = item.sub_categories.map(id => viewCategory(reader, id));
  const line = productLines.get(item.product_line);
  return {
    _id: item._id,
    item_name: item.item_name,
    title: item.item_name,
    category_name: line?.title ?? item.item_name,
    item_type: item.item_type,
    status: item.status,
    item_long_description: item.item_long_description,
    item_category: item.categories.map(id => viewCategory(reader, id)),
    item_sub_category: subCategories,
    sub_category: subCategories,
    item_codes: item.hs_code ? [{ value: item.hs_code }] : [],
    item_sales_info: item.price
      ? {
          selling_price: item.price,
          unit: unit && { _id: unit._id, unit_code: unit.unit_code },
          currency: currency && { _id: currency._id, currency_code: currency.currency_code },
        }
      : undefined,
    manufacturing_location: item.countries.flatMap(id => countries.get(id) ?? []),
    media: viewMedia(reader, item.media),
    collection_id: collections.get(item.collection) ?? null,
    created_at: item.created_at,
    ...viewOwner(reader, item.organization),
  };
}

/** Whether a reader may see a product: their own until it is deleted, others' only while they are on offer. */
export const canSeeItem = ({ caller }: Reader, item: ItemRow): boolean =>
  item.organization === caller?.organizationId ? !item.deleted : isPublicItem(item);

/** Whether others may see a product: both the product and its business must be active. */
export const isPublicItem = (item: ItemRow): boolean =>
  item.status === 'Active' && !item.deleted && profileOf(item.organization).doc_status === 'Active';
