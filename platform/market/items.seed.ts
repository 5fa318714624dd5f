import { COMPANIES, GENERATED_COMPANIES, nthOrganizationId, organizationOf } from '../businesses/companies';
import { organizations } from '../businesses/organizations';
import { goodsPicture, type StoredMedia } from '../files';
import { categories } from '../lists/categories';
import { currencyOf } from '../lists/currencies';
import { categoryOfLine, type ProductLine, productLineOf, productLines } from '../lists/product-lines';
import { unitOf } from '../lists/units';
import { world } from '../world';
import { collections, items, type ItemRow } from './items';

/** The number of product lines that have many sellers, so that prices can be compared. */
export const COMPARED_LINES = 10;

/** The generated Indian exporters, by the number that `nthOrganizationId` takes. */
export const GENERATED_EXPORTERS: readonly number[] = COMPANIES.flatMap((company, i) =>
  GENERATED_COMPANIES.includes(company) && company.country === 'IN' && company.trader === 'Exporter' ? [i + 1] : [],
);

/** A seller's price: between 3% below and 6% above the usual one, the same after every start. */
export const priceOfSeller = (price: number, seller: number): number => Math.round(price * (0.97 + ((seller * 7) % 10) / 100));

export const pictureOfCategory = (id: string): StoredMedia => ({
  file: goodsPicture(categories.need(id).picture),
  type: 'display_picture',
});

collections.seed(() =>
  ['Spices', 'New crop 2026', 'Bulk / 1 MT bags'].map(collection_name => ({
    organization: organizationOf('Kaveri Agro Exports')._id,
    collection_name,
  })),
);

/** The products of the businesses that have a story, by name. Generated businesses fill up each line. */
const OFFERS: Record<string, string[]> = {
  'Malabar Crest Spices': ['Black pepper, 550 g/l', 'Turmeric finger, double polished'],
  'Thirumalai Agro Mills': ['Black pepper, 550 g/l', 'Dried red chilli, stemless', 'Groundnut oil, refined'],
  'Wayanad Hill Produce': ['Turmeric finger, double polished', 'Black pepper, 550 g/l'],
  'Trà Lĩnh Kernel Co., Ltd': ['Cashew kernels W320', 'Black pepper, 550 g/l'],
  'Deccan Harvest Exports': ['Basmati rice 1121, steam', 'Red onion, 55 mm', 'Raw cotton, 29 mm'],
};
/** Kaveri's fourteen products, each with the collection that it is in. */
const KAVERI_PRODUCTS: [line: string, collection?: number, name?: string][] = [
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
const SELLERS_PER_LINE = 14;

interface Offer {
  organization: string;
  line: ProductLine;
  price: number;
  name?: string;
  collection?: string;
  status?: ItemRow['status'];
  daysAgo: number;
}

function offers(): Offer[] {
  const kaveri = organizationOf('Kaveri Agro Exports')._id;
  const ownCollections = collections.all();
  const own = KAVERI_PRODUCTS.map(([title, collectionNumber, name], i): Offer => {
    const line = productLineOf(title);
    return {
      organization: kaveri,
      line,
      name,
      price: line.fob,
      collection: collectionNumber ? ownCollections[collectionNumber - 1]._id : undefined,
      // The last one is hidden from others.
      status: i === KAVERI_PRODUCTS.length - 1 ? 'Inactive' : 'Active',
      daysAgo: 2 + i * 3,
    };
  });
  const storyOffers = Object.entries(OFFERS).flatMap(([business, titles], b) =>
    titles.map((title, i): Offer => {
      const line = productLineOf(title);
      return { organization: organizationOf(business)._id, line, price: line.fob, daysAgo: 5 + b * 4 + i };
    }),
  );
  // Exporters without a story take turns, so that each offers some of the lines.
  const generatedOffers = productLines
    .all()
    .slice(0, COMPARED_LINES)
    .flatMap((line, l) =>
      Array.from({ length: SELLERS_PER_LINE }, (_, i): Offer => {
        const seller = GENERATED_EXPORTERS[(l * 5 + i * 2) % GENERATED_EXPORTERS.length];
        return {
          organization: nthOrganizationId(seller),
          line,
          price: priceOfSeller(line.fob, seller),
          daysAgo: 3 + ((l * 11 + i * 5) % 90),
        };
      }),
    );
  return [...own, ...storyOffers, ...generatedOffers];
}

items.seed(() => {
  const unit = unitOf('MT')._id;
  const currency = currencyOf('USD')._id;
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
