import type { Call } from '../area';
import { COMPANIES } from '../businesses/companies';
import { nthOrganization, organizationOf, organizations } from '../businesses/organizations';
import { profileOf, viewBusiness } from '../businesses/profiles';
import { goodsPicture, type Here, type StoredMedia, viewMedia } from '../files';
import { categories, viewCategory } from '../lists/categories';
import { countries } from '../lists/countries';
import { currencies, currencyOf } from '../lists/currencies';
import { categoryOfLine, type ProductLine, productLineOf, productLines } from '../lists/product-lines';
import { unitOf, units } from '../lists/units';
import { table, world } from '../world';

/** A product that one business offers. */
export interface StoredItem {
  _id: string;
  organization: string;
  item_name: string;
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
  countries: string[];
  media: StoredMedia[];
  collection?: string;
  created_at: string;
  /** Gone from every list; enquiries about it still say what it was. */
  deleted?: boolean;
}

export interface StoredCollection {
  _id: string;
  organization: string;
  collection_name: string;
}

export const collections = table<StoredCollection>('collection', 52, () =>
  ['Spices', 'New crop 2026', 'Bulk / 1 MT bags'].map(collection_name => ({
    organization: organizationOf('Kaveri Agro Exports')._id,
    collection_name,
  })),
);

/** What the businesses of the stories offer, by name; the rest of the cast fills each line up. */
const OFFERS: Record<string, string[]> = {
  'Malabar Crest Spices': ['Black pepper, 550 g/l', 'Turmeric finger, double polished'],
  'Thirumalai Agro Mills': ['Black pepper, 550 g/l', 'Dried red chilli, stemless', 'Groundnut oil, refined'],
  'Wayanad Hill Produce': ['Turmeric finger, double polished', 'Black pepper, 550 g/l'],
  'Trà Lĩnh Kernel Co., Ltd': ['Cashew kernels W320', 'Black pepper, 550 g/l'],
  'Deccan Harvest Exports': ['Basmati rice 1121, steam', 'Red onion, 55 mm', 'Raw cotton, 29 mm'],
};
/** The fourteen products of one exporter, each with the collection that it lies in. */
const KAVERI: [line: string, collection?: number, name?: string][] = [
  ['Turmeric finger, double polished', 1],
  ['Turmeric finger, Salem', 1],
  ['Turmeric bulb', 1],
  ['Turmeric powder', 1],
  ['Cumin seed, 99% purity', 1],
  ['Cumin powder', 1],
  ['Dried red chilli, stemless', 1],
  ['Red chilli powder', 1],
  ['Coriander seed, eagle', 1],
  ['Fenugreek seed'],
  ['Fennel seed'],
  ['Turmeric finger, double polished', 2, 'Turmeric finger, new crop'],
  ['Dried red chilli, stemless', 2, 'Dried red chilli, new crop'],
  ['Turmeric finger, double polished', 3, 'Turmeric finger in bags of 1 MT'],
];

/** Lines that every visitor can compare prices of. */
export const COMPARED = 10;
const PER_LINE = 14;

/** Between 3% below and 6% above the usual price, the same at each start. */
export const askedBy = (price: number, seller: number): number => Math.round(price * (0.97 + ((seller * 7) % 10) / 100));

interface Offer {
  organization: string;
  line: ProductLine;
  price: number;
  name?: string;
  collection?: string;
  status?: StoredItem['status'];
  daysAgo: number;
}

function offers(): Offer[] {
  const kaveri = organizationOf('Kaveri Agro Exports')._id;
  const shelves = collections.all();
  const own = KAVERI.map(([title, shelf, name], i): Offer => {
    const line = productLineOf(title);
    return {
      organization: kaveri,
      line,
      name,
      price: line.fob,
      collection: shelf ? shelves[shelf - 1]._id : undefined,
      // The last one is hidden from others.
      status: i === KAVERI.length - 1 ? 'Inactive' : 'Active',
      daysAgo: 2 + i * 3,
    };
  });
  const named = Object.entries(OFFERS).flatMap(([business, titles], b) =>
    titles.map((title, i): Offer => {
      const line = productLineOf(title);
      return { organization: organizationOf(business)._id, line, price: line.fob, daysAgo: 5 + b * 4 + i };
    }),
  );
  // Exporters without a story, in turns, so that each has some of the lines.
  const sellers = COMPANIES.flatMap((c, i) => (i >= 12 && c.country === 'IN' && c.trader === 'Exporter' ? [i + 1] : [])).filter(
    n => profileOf(nthOrganization(n)).doc_status === 'Active' && !!organizations.need(nthOrganization(n)).admin_id,
  );
  const fill = productLines
    .all()
    .slice(0, COMPARED)
    .flatMap((line, l) =>
      Array.from({ length: PER_LINE }, (_, i): Offer => {
        const seller = sellers[(l * 5 + i * 2) % sellers.length];
        return { organization: nthOrganization(seller), line, price: askedBy(line.fob, seller), daysAgo: 3 + ((l * 11 + i * 5) % 90) };
      }),
    );
  return [...own, ...named, ...fill];
}

export const items = table<StoredItem>('item', 51, () => {
  const [unit, currency] = [unitOf('MT')._id, currencyOf('USD')._id];
  return offers().map(({ organization, line, price, name, collection, status = 'Active', daysAgo }) => {
    const category = categoryOfLine(line);
    return {
      organization,
      item_name: name ?? line.title,
      product_line: line._id,
      item_type: 'Goods',
      status,
      item_long_description: `<p>${line.about}</p><p>Samples of 500 g on request. Loading within two weeks after the order.</p>`,
      categories: [category.parent!],
      sub_categories: [category._id],
      hs_code: line.hs_code,
      price,
      unit,
      currency,
      countries: [organizations.need(organization).organization_country],
      media: [{ file: goodsPicture(category.picture), type: 'display_picture' }],
      collection,
      created_at: world.at(-daysAgo, 'd'),
    };
  });
});

export const CIF = '(CIF) Cost, Insurance, and Freight';
export const FOB = '(FOB) Free Onboard';

export type Reader = Here & Pick<Partial<Call>, 'caller'>;

/** A business as it stands on its products, requirements and answers. */
export function viewOwner(reader: Reader, organization: string) {
  const profile = profileOf(organization);
  const { _id, business_name, organization_id, bucket, trader_type, media } = viewBusiness(reader, profile);
  const { organization_phone_number } = organizations.need(organization);
  const org_detail = {
    _id,
    business_name,
    organization_name: business_name,
    ie_number: profile.ie_number,
    bucket,
    trader_type,
    media,
  };
  return {
    organization_id: {
      ...organization_id,
      organization_phone_number: profile.phone_visibility ? organization_phone_number : undefined,
      org_detail,
    },
    org_detail,
  };
}

/** A product as every answer shows it. */
export function viewItem(reader: Reader, item: StoredItem) {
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
    product_line: item.product_line,
    exists_in_product_line: !!item.product_line,
    item_long_description: item.item_long_description,
    item_category: item.categories.map(id => viewCategory(reader, id)),
    item_sub_category: subCategories,
    // The forms for requirements read the parent from here.
    sub_category: subCategories.map(c => ({ ...c, parent_category: c.parent_category ? [c.parent_category] : [] })),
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

/** Whether a reader finds a product: one's own while it exists, others' only while they are shown. */
export const isListed = ({ caller }: Reader, item: StoredItem): boolean =>
  item.organization === caller?.organizationId ? !item.deleted : isOffered(item);

/** Whether others may see a product: it is shown, and so is its business. */
export const isOffered = (item: StoredItem): boolean =>
  item.status === 'Active' && !item.deleted && profileOf(item.organization).doc_status === 'Active';

export const pictureOfCategory = (id: string): StoredMedia => ({
  file: goodsPicture(categories.need(id).picture),
  type: 'display_picture',
});
