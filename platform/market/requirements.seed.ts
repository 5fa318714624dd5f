import { COMPANIES, GENERATED_COMPANIES, organizationOf } from '../businesses/companies';
import { currencyOf } from '../lists/currencies';
import { choiceOf } from '../lists/master-lists';
import { countryOf } from '../lists/places';
import { portOf } from '../lists/ports';
import { categoryOfLine, productLineOf, productLines } from '../lists/product-lines';
import { unitOf } from '../lists/units';
import { world } from '../world';
import { priceOfSeller, COMPARED_LINES, pictureOfCategory } from './items.seed';
import { requirements } from './requirements';

interface RequirementSeed {
  owner: string;
  type: 'Buy' | 'Sell';
  line: string;
  title?: string;
  quantity: number;
  price: number;
  /** Hours since it was posted, and days until the goods must be delivered. */
  hours: number;
  dueInDays: number;
  from: string[];
  port?: string;
  isClosed?: boolean;
  isHidden?: boolean;
}

const QASR = 'Qasr Al Barakah Foodstuff Trading LLC';
const STORY_REQUIREMENTS: RequirementSeed[] = [
  { owner: QASR, type: 'Buy', line: 'Turmeric finger, double polished', title: 'Turmeric finger, double polished, curcumin 3%', quantity: 48, price: 1720, hours: 2, dueInDays: 24, from: ['IN'], port: 'Jebel Ali' },
  { owner: 'Selat Maju Trading Sdn Bhd', type: 'Buy', line: 'Black pepper, 550 g/l', title: 'Black pepper 550 g/l, machine cleaned', quantity: 14, price: 6480, hours: 24, dueInDays: 42, from: ['VN', 'IN', 'ID'], port: 'Port Klang' },
  { owner: 'Najd Provisions Est.', type: 'Buy', line: 'Basmati rice 1121, steam', quantity: 260, price: 965, hours: 48, dueInDays: 37, from: ['IN'], port: 'Dammam' },
  { owner: 'Palar Dry Fruit Imports', type: 'Buy', line: 'Cashew kernels W320', quantity: 16, price: 7150, hours: 50, dueInDays: 42, from: ['VN'], port: 'Tuticorin' },
  { owner: QASR, type: 'Buy', line: 'Cumin seed, 99% purity', title: 'Cumin seed', quantity: 24, price: 3100, hours: 144, dueInDays: 30, from: ['IN'], port: 'Jebel Ali' },
  { owner: 'Kaveri Agro Exports', type: 'Sell', line: 'Turmeric finger, double polished', title: 'Turmeric finger, new crop', quantity: 60, price: 1650, hours: 72, dueInDays: 20, from: ['IN'] },
  { owner: 'Malabar Crest Spices', type: 'Sell', line: 'Black pepper, 550 g/l', title: 'Black pepper', quantity: 20, price: 7800, hours: 96, dueInDays: 25, from: ['IN'] },
  { owner: 'Kaveri Agro Exports', type: 'Sell', line: 'Dried red chilli, stemless', quantity: 18, price: 2190, hours: 720, dueInDays: 5, from: ['IN'], isClosed: true },
  { owner: 'Morgensiel Handelskontor GmbH', type: 'Buy', line: 'Nutmeg with shell', quantity: 6, price: 6950, hours: 960, dueInDays: 30, from: ['ID'], port: 'Hamburg', isHidden: true },
]; // prettier-ignore

const GENERATED_COUNT = 54;
const PORTS: Record<string, string> = {
  IN: 'JNPT - Mumbai',
  AE: 'Jebel Ali',
  MY: 'Port Klang',
  VN: 'Cat Lai',
  DE: 'Hamburg',
  SA: 'Dammam',
};

/** Generated requirements: two buyers for each seller, one in three Silver. */
function generateRequirements(): RequirementSeed[] {
  const lines = productLines.all().slice(0, COMPARED_LINES);
  const others = COMPANIES.filter(company => GENERATED_COMPANIES.includes(company));
  const silver = others.filter(c => c.tier === 'silver');
  const basic = others.filter(c => c.tier !== 'silver');
  return Array.from({ length: GENERATED_COUNT }, (_, i) => {
    const company = i % 3 ? basic[i % basic.length] : silver[(i / 3) % silver.length];
    const line = lines[(i * 3) % lines.length];
    const isBuying = i % 3 !== 1;
    return {
      owner: company.name,
      type: isBuying ? 'Buy' : 'Sell',
      line: line.title,
      quantity: 6 + ((i * 7) % 19) * 4,
      price: priceOfSeller(isBuying ? line.cif : line.fob, i),
      hours: 75 + i * 9,
      dueInDays: 15 + ((i * 11) % 60),
      from: [line.title.startsWith('Cashew') ? 'VN' : 'IN'],
      port: isBuying ? PORTS[company.country] : undefined,
    };
  });
}

requirements.seed(() => {
  const unit = unitOf('MT')._id;
  return [...STORY_REQUIREMENTS, ...generateRequirements()].map(entry => {
    const owner = organizationOf(entry.owner);
    const line = productLineOf(entry.line);
    const category = categoryOfLine(line);
    const port = entry.port ? portOf(entry.port) : undefined;
    const isBuying = entry.type === 'Buy';
    return {
      organization: owner._id,
      title: entry.title ?? entry.line,
      type: entry.type,
      status: entry.isClosed ? 'Closed' : 'Open',
      doc_status: entry.isHidden ? 'Inactive' : 'Active',
      created_at: world.at(-entry.hours, 'h'),
      product_line: line._id,
      categories: [category.parent!],
      sub_categories: [category._id],
      quantity: entry.quantity,
      minimum_order_quantity: isBuying ? null : Math.min(entry.quantity, 10),
      unit,
      rate_unit: unit,
      price: entry.price,
      currency: currencyOf('USD')._id,
      description: `<p>${line.about}</p><p>${isBuying ? 'New crop, with a quality certificate.' : 'Ready for loading, samples on request.'}</p>`,
      media: [pictureOfCategory(category._id)],
      contact_number: owner.organization_phone_number,
      contact_email: owner.organization_email.email,
      order_type: choiceOf('order-type', entry.quantity > 40 ? 'Repeat order' : 'One-time order')._id,
      mode_of_shipment: choiceOf('mode-of-shipment', 'Sea')._id,
      incoterm: choiceOf('incoterm', isBuying ? 'CIF' : 'FOB')._id,
      payment_terms: isBuying ? 'Letter of credit at sight' : '30% in advance, 70% against documents',
      expected_delivery_date: world.day(entry.dueInDays),
      sources: entry.from.map(code => countryOf(code)._id),
      destinations: port ? [port.country] : [],
      ports: port ? [port._id] : [],
      invited: [],
    };
  });
});
