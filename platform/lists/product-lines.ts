import type { ItemRecord } from '@app/records/market';
import type { Reader } from '../endpoint';
import { table } from '../world';
import { categories, categoryOf, type CategoryRow, viewCategory } from './categories';

/** A kind of goods that several businesses deal in, with its usual price. Products and requirements may refer to one. */
export interface ProductLine {
  _id: string;
  title: string;
  hs_code: string;
  /** A sub-category. */
  category: string;
  /** USD per metric ton, at the port where it is made. */
  fob: number;
  /** The same, delivered to Jebel Ali. */
  cif: number;
  about: string;
}

const LINES: [title: string, category: string, hs: string, fob: number, cif: number, about: string][] = [
  ['Turmeric finger, double polished', 'Turmeric', '0910.30', 1640, 1720, 'Curcumin 3% or more, moisture below 10%, free of colour.'],
  ['Black pepper, 550 g/l', 'Black pepper', '0904.11', 7790, 7940, 'Machine cleaned, moisture below 12.5%.'],
  ['Cumin seed, 99% purity', 'Cumin', '0909.31', 3060, 3150, 'Sortex cleaned, Singapore quality.'],
  ['Dried red chilli, stemless', 'Dried chilli', '0904.21', 2180, 2270, 'Bright red, heat of 30,000 to 40,000 SHU.'],
  ['Cashew kernels W320', 'Cashew kernels', '0801.32', 7010, 7150, 'White wholes, 300 to 320 pieces a pound, vacuum packed.'],
  ['Basmati rice 1121, steam', 'Basmati rice', '1006.30', 910, 965, 'Average length 8.3 mm, broken below 1%.'],
  ['Red onion, 55 mm', 'Onion', '0703.10', 310, 372, 'Hard and dry, in mesh bags.'],
  ['Groundnut oil, refined', 'Groundnut oil', '1508.90', 1730, 1815, 'Free fatty acid below 0.1%.'],
  ['Raw cotton, 29 mm', 'Raw cotton', '5201.00', 1890, 1960, 'Micronaire 3.7 to 4.5, trash below 3%.'],
  ['TMT steel bar, 12 mm', 'TMT bars', '7214.20', 598, 641, 'Grade Fe 500D, in bundles of 2 tons.'],
  ['Turmeric finger, Salem', 'Turmeric', '0910.30', 1580, 1660, 'Deep yellow, curcumin 2.5%.'],
  ['Turmeric bulb', 'Turmeric', '0910.30', 1490, 1570, 'Round, polished, for grinding.'],
  ['Turmeric powder', 'Turmeric', '0910.30', 1790, 1880, '60 mesh, in bags of 25 kg.'],
  ['Cumin powder', 'Cumin', '0909.31', 3320, 3410, 'Ground to order.'],
  ['Red chilli powder', 'Dried chilli', '0904.22', 2460, 2550, 'Colour of 80 ASTA.'],
  ['Coriander seed, eagle', 'Coriander seed', '0909.21', 1150, 1230, 'Split below 5%.'],
  ['Fenugreek seed', 'Fenugreek', '0910.99', 980, 1060, 'Purity of 99%.'],
  ['Fennel seed', 'Fennel', '0909.61', 1870, 1950, 'Light green, export quality.'],
  ['Nutmeg with shell', 'Nutmeg', '0908.11', 6900, 7050, 'Sound nuts of the new crop.'],
  ['Green cardamom, 8 mm', 'Cardamom', '0908.31', 26500, 26900, 'Extra bold, deep green.'],
];

export const productLines = table<ProductLine>('product-line', 50, () =>
  LINES.map(([title, category, hs_code, fob, cif, about]) => ({
    title,
    hs_code,
    category: categoryOf(category)._id,
    fob,
    cif,
    about,
  })),
);

export const productLineOf = (title: string): ProductLine => productLines.named('title', title);

export const categoryOfLine = (line: ProductLine): CategoryRow => categories.need(line.category);

/** A product line in the format that forms copy, with its category in `parent_category`. */
export function viewProductLine(reader: Reader, id: string): ItemRecord {
  const line = productLines.need(id);
  const category = viewCategory(reader, line.category);
  return {
    _id: line._id,
    title: line.title,
    item_name: line.title,
    category_name: line.title,
    item_long_description: line.about,
    item_codes: [{ value: line.hs_code }],
    parent_category: [category],
    sub_category: [category],
    media: category.media,
  };
}
