import type { Category, Words } from '@app/records/lists';
import goods from '../../src/words/goods';
import { type PlatformOrigin, matchesSearch } from '../endpoint';
import { goodsPicture, viewMedia } from '../files';
import { idOf, table } from '../world';

export interface CategoryRow {
  _id: string;
  category_name: string;
  /** Missing for a parent category. */
  parent?: string;
  hs_code: string;
  /** The name of the drawing in `assets/goods` that is used as the picture. */
  picture: string;
}

/** Parent categories with their HS chapter and drawing, each followed by its sub-categories. */
const TREE = `
Spices, 09, spices: Turmeric 0910.30 turmeric; Black pepper 0904.11 pepper; Cumin 0909.31 cumin; Dried chilli 0904.21 chilli; Cardamom 0908.31 spices; Ginger 0910.11 spices; Coriander seed 0909.21 cumin; Nutmeg 0908.11 spices; Cloves 0907.10 spices; Cinnamon 0906.11 spices; Fenugreek 0910.99 cumin; Fennel 0909.61 cumin
Nuts and dry fruit, 08, cashew: Cashew kernels 0801.32 cashew; Raw cashew nuts 0801.31 cashew; Almonds 0802.12 cashew; Pistachios 0802.51 general; Walnuts 0802.32 general; Groundnuts (peanuts) 1202.42 general; Raisins 0806.20 general; Dates 0804.10 general; Dried figs 0804.20 general
Rice and grain, 10, rice: Basmati rice 1006.30 rice; Parboiled rice 1006.30 rice; Broken rice 1006.40 rice; Wheat 1001.99 rice; Maize 1005.90 general; Millet 1008.29 general; Sorghum 1007.90 general
Pulses, 07, pulses: Chickpeas 0713.20 pulses; Lentils 0713.40 pulses; Pigeon peas 0713.60 pulses; Mung beans 0713.31 pulses; Black gram 0713.31 pulses; Kidney beans 0713.33 pulses
Vegetables, 07, onion: Onion 0703.10 onion; Garlic 0703.20 onion; Potato 0701.90 general; Okra 0709.99 general; Green chilli 0709.60 chilli; Tomato 0702.00 general
Fruit, 08, fruit: Banana 0803.90 fruit; Mango 0804.50 fruit; Grapes 0806.10 fruit; Pomegranate 0810.90 fruit; Coconut 0801.12 fruit; Lemon 0805.50 fruit
Edible oils, 15, oil: Groundnut oil 1508.90 oil; Palm oil 1511.90 oil; Sunflower oil 1512.19 oil; Coconut oil 1513.19 oil; Sesame oil 1515.50 oil; Mustard oil 1514.99 oil
Tea and coffee, 09, tea: Black tea 0902.40 tea; Green tea 0902.20 tea; Green coffee beans 0901.11 general; Roasted coffee 0901.21 general
Sugar, 17, rice: White sugar 1701.99 rice; Raw cane sugar 1701.14 rice; Jaggery 1701.13 general
Seafood, 03, general: Frozen shrimp 0306.17 general; Frozen fish 0303.89 general; Squid 0307.43 general
Cotton and yarn, 52, cotton: Raw cotton 5201.00 cotton; Cotton yarn 5205.11 cotton; Cotton waste 5202.99 cotton; Cotton fabric 5208.11 cotton
Clothing and home textiles, 61, cotton: T-shirts 6109.10 cotton; Towels 6302.60 cotton; Bed linen 6302.21 cotton; Carpets 5702.42 general
Leather, 41, general: Finished leather 4107.12 general; Footwear 6403.59 general; Bags 4202.21 general
Iron and steel, 72, steel: TMT bars 7214.20 steel; Hot rolled coils 7208.39 steel; Wire rod 7213.91 steel; Steel pipes 7306.30 steel; Scrap 7204.49 steel
Other metals, 76, steel: Aluminium ingots 7601.10 steel; Copper wire 7408.11 steel; Zinc ingots 7901.11 steel
Building materials, 69, general: Ceramic tiles 6907.21 general; Cement 2523.29 general; Granite slabs 6802.23 general; Plywood 4412.33 general
Chemicals, 28, general: Caustic soda 2815.11 general; Soda ash 2836.20 general; Urea 3102.10 general; Dyes 3204.16 general
Plastics and rubber, 39, general: Polyethylene granules 3901.20 general; PVC resin 3904.10 general; Natural rubber 4001.22 general
Paper and packaging, 48, general: Kraft paper 4804.11 general; Corrugated boxes 4819.10 general; Jute bags 6305.10 general
Machinery, 84, general: Rice milling machines 8437.80 general; Packing machines 8422.40 general; Pumps 8413.70 general
Other goods, 99, general: Other food 2106.90 general; Everything else 9999.00 general
`;

const groups = TREE.trim()
  .split('\n')
  .map(line => {
    const [head, children] = line.split(': ');
    const [category_name, hs_code, picture] = head.split(', ');
    return {
      category_name,
      hs_code,
      picture,
      children: children.split('; ').map(child => {
        const [, name, code, drawing] = /^(.+) ([\d.]+) (\w+)$/.exec(child)!;
        return { category_name: name, hs_code: code, picture: drawing };
      }),
    };
  });

/** Parents first, then the sub-categories. */
export const categories = table<CategoryRow>('category', 37, () => [
  ...groups.map(({ category_name, hs_code, picture }) => ({ category_name, hs_code, picture })),
  ...groups.flatMap((group, i) => group.children.map(child => ({ ...child, parent: parentId(i) }))),
]);

const parentId = (i: number): string => idOf('category', i + 1);

/** Whether a category's name matches in any language: a user of the English app may search for "kunyit". */
export const matchesCategory = ({ category_name }: CategoryRow, search: string | string[] | undefined): boolean =>
  [category_name, ...((goods as Words)[category_name] ?? [])].some(name => matchesSearch(name, search));

export const categoryOf = (name: string): CategoryRow => categories.named('category_name', name);

/** A category as every response contains it. */
export function viewCategory(here: PlatformOrigin, id: string): Category {
  const { _id, category_name, picture, parent } = categories.need(id);
  return {
    _id,
    category_name,
    media: viewMedia(here, [{ file: goodsPicture(picture), type: 'display_picture' }]),
    parent_category: parent ? viewCategory(here, parent) : null,
  };
}
