import { COMPANIES, nthOrganization, organizationOf } from '../businesses/companies';
import { organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { currencyOf } from '../lists/currencies';
import { choiceOf } from '../lists/master-lists';
import { countryOf } from '../lists/places';
import { portOf } from '../lists/ports';
import { categoryOfLine, productLineOf, productLines } from '../lists/product-lines';
import { unitOf } from '../lists/units';
import { world } from '../world';
import { askedBy, COMPARED, pictureOfCategory } from './items.seed';
import { requirements } from './requirements';

interface Told {
  owner: string;
  type: 'Buy' | 'Sell';
  line: string;
  title?: string;
  quantity: number;
  price: number;
  /** Hours since it was posted, and days until the goods are due. */
  hours: number;
  due: number;
  from: string[];
  port?: string;
  closed?: boolean;
  hidden?: boolean;
}

const QASR = 'Qasr Al Barakah Foodstuff Trading LLC';
const STORIES: Told[] = [
  { owner: QASR, type: 'Buy', line: 'Turmeric finger, double polished', title: 'Turmeric finger, double polished, curcumin 3%', quantity: 48, price: 1720, hours: 2, due: 24, from: ['IN'], port: 'Jebel Ali' },
  { owner: 'Selat Maju Trading Sdn Bhd', type: 'Buy', line: 'Black pepper, 550 g/l', title: 'Black pepper 550 g/l, machine cleaned', quantity: 14, price: 6480, hours: 24, due: 42, from: ['VN', 'IN', 'ID'], port: 'Port Klang' },
  { owner: 'Najd Provisions Est.', type: 'Buy', line: 'Basmati rice 1121, steam', quantity: 260, price: 965, hours: 48, due: 37, from: ['IN'], port: 'Dammam' },
  { owner: 'Palar Dry Fruit Imports', type: 'Buy', line: 'Cashew kernels W320', quantity: 16, price: 7150, hours: 50, due: 42, from: ['VN'], port: 'Tuticorin' },
  { owner: QASR, type: 'Buy', line: 'Cumin seed, 99% purity', title: 'Cumin seed', quantity: 24, price: 3100, hours: 144, due: 30, from: ['IN'], port: 'Jebel Ali' },
  { owner: 'Kaveri Agro Exports', type: 'Sell', line: 'Turmeric finger, double polished', title: 'Turmeric finger, new crop', quantity: 60, price: 1650, hours: 72, due: 20, from: ['IN'] },
  { owner: 'Malabar Crest Spices', type: 'Sell', line: 'Black pepper, 550 g/l', title: 'Black pepper', quantity: 20, price: 7800, hours: 96, due: 25, from: ['IN'] },
  { owner: 'Kaveri Agro Exports', type: 'Sell', line: 'Dried red chilli, stemless', quantity: 18, price: 2190, hours: 720, due: 5, from: ['IN'], closed: true },
  { owner: 'Morgensiel Handelskontor GmbH', type: 'Buy', line: 'Nutmeg with shell', quantity: 6, price: 6950, hours: 960, due: 30, from: ['ID'], port: 'Hamburg', hidden: true },
]; // prettier-ignore

const BULK = 54;
const PORTS: Record<string, string> = {
  IN: 'JNPT - Mumbai',
  AE: 'Jebel Ali',
  MY: 'Port Klang',
  VN: 'Cat Lai',
  DE: 'Hamburg',
  SA: 'Dammam',
};

/** Two buyers for each seller, one in three of them Silver, so that every list of the board goes on for pages. */
function bulk(): Told[] {
  const lines = productLines.all().slice(0, COMPARED);
  const others = COMPANIES.slice(12)
    .map((company, i) => ({ ...company, n: i + 13 }))
    .filter(c => profileOf(nthOrganization(c.n)).doc_status === 'Active' && !!organizations.need(nthOrganization(c.n)).admin_id);
  const silver = others.filter(c => c.tier === 'silver');
  const basic = others.filter(c => c.tier !== 'silver');
  return Array.from({ length: BULK }, (_, i) => {
    const company = i % 3 ? basic[i % basic.length] : silver[(i / 3) % silver.length];
    const line = lines[(i * 3) % lines.length];
    const buys = i % 3 !== 1;
    return {
      owner: company.name,
      type: buys ? 'Buy' : 'Sell',
      line: line.title,
      quantity: 6 + ((i * 7) % 19) * 4,
      price: askedBy(buys ? line.cif : line.fob, i),
      hours: 75 + i * 9,
      due: 15 + ((i * 11) % 60),
      from: [line.title.startsWith('Cashew') ? 'VN' : 'IN'],
      port: buys ? PORTS[company.country] : undefined,
    };
  });
}

requirements.seed(() => {
  const unit = unitOf('MT')._id;
  return [...STORIES, ...bulk()].map(told => {
    const owner = organizationOf(told.owner);
    const line = productLineOf(told.line);
    const category = categoryOfLine(line);
    const port = told.port ? portOf(told.port) : undefined;
    const buys = told.type === 'Buy';
    return {
      organization: owner._id,
      title: told.title ?? told.line,
      type: told.type,
      status: told.closed ? 'Closed' : 'Open',
      doc_status: told.hidden ? 'Inactive' : 'Active',
      created_at: world.at(-told.hours, 'h'),
      product_line: line._id,
      categories: [category.parent!],
      sub_categories: [category._id],
      quantity: told.quantity,
      minimum_order_quantity: buys ? null : Math.min(told.quantity, 10),
      unit,
      rate_unit: unit,
      price: told.price,
      currency: currencyOf('USD')._id,
      description: `<p>${line.about}</p><p>${buys ? 'New crop, with a quality certificate.' : 'Ready for loading, samples on request.'}</p>`,
      media: [pictureOfCategory(category._id)],
      contact_number: owner.organization_phone_number,
      contact_email: owner.organization_email.email,
      order_type: choiceOf('order-type', told.quantity > 40 ? 'Repeat order' : 'One-time order')._id,
      mode_of_shipment: choiceOf('mode-of-shipment', 'Sea')._id,
      incoterm: choiceOf('incoterm', buys ? 'CIF' : 'FOB')._id,
      payment_terms: buys ? 'Letter of credit at sight' : '30% in advance, 70% against documents',
      expected_delivery_date: world.day(told.due),
      sources: told.from.map(code => countryOf(code)._id),
      destinations: port ? [port.country] : [],
      ports: port ? [port._id] : [],
      invited: [],
    };
  });
});
