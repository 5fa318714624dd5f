import { choiceOf } from '../lists/master-lists';
import { portOf } from '../lists/ports';
import { world } from '../world';
import { coupons, FREIGHT, freightPrices, services, vendors, VERIFICATION } from './trade-services';

// The app knows the second id (`core/ids.ts`).
services.seed(() =>
  [
    ['Freight forwarding', FREIGHT],
    ['Business verification', VERIFICATION],
    ['Customised escrow', 'customised_escrow'],
    ['Post-shipment finance', 'post_shipment_financing'],
    ['Quality inspection', 'quality_inspection'],
    ['Transaction credit insurance', 'transaction_level_credit_insurance'],
  ].map(([name, navigation], i) => ({ _id: `631b267313c3661857a9ab${(0x2e + i).toString(16)}`, name, navigation })),
);

const FORWARDERS = ['Arus Teduh Freight Sdn Bhd', 'Mundra Clearing', 'Sahyadri Roadlines', 'Khor Zafra General Trading LLC'];
const PLACES = ['Noyyal', 'Moyar', 'Kabini', 'Sileru', 'Sharavi', 'Manjira', 'Wadi Sifr', 'Tasik Embun', 'Sungai Lintang', 'Bến Sậy'];
const GENERATED_FORWARDERS = PLACES.flatMap(place => ['Cargo', 'Lines', 'Shipping'].map(kind => `${place} ${kind}`));
const SPECIALISTS: [name: string, serves: string[]][] = [
  ['Palmyra Trust Services', ['customised_escrow']],
  ['Cauvery Escrow Partners', ['customised_escrow']],
  ['Godavari Trade Finance', ['post_shipment_financing', 'transaction_level_credit_insurance']],
  ['Straits Export Credit', ['post_shipment_financing', 'transaction_level_credit_insurance']],
  ['Nilgiri Survey and Inspection', ['quality_inspection']],
  ['Coromandel Cargo Surveyors', ['quality_inspection']],
];

vendors.seed(() =>
  [...[...FORWARDERS, ...GENERATED_FORWARDERS].map(name => [name, [FREIGHT]] as const), ...SPECIALISTS].map(([company_name, serves], i) => {
    const domain = company_name
      .normalize('NFD')
      .replace(/[^a-z]/gi, '')
      .toLowerCase()
      .slice(0, 18);
    const contact = (name: string, n: number) => ({
      name,
      phone_number: `+91 90000 ${String(1000 + 2 * i + n).padStart(5, '0')}`,
      email: `${name.split(' ')[0].toLowerCase()}@${domain}.test`,
    });
    return {
      company_name,
      serves: [...serves],
      contacts: [contact('Bookings desk', 0), ...(i % 3 ? [] : [contact('Lakshmi Narayanan', 1)])],
    };
  }),
);

coupons.seed(() => {
  const usual = {
    coupon_group: 'invoice',
    status: 'Active',
    max_discount_amount: 0,
    min_order_amount: 0,
    currency: '',
    start_date_time: world.at(-30, 'd'),
    is_unbounded: true,
    maximum_redemption: 0,
    user_maximum_redemption: 0,
    redemption_count: 0,
    associated_plans: [],
    associated_addons: [],
    applicable_items: 'all',
  };
  const percent = { ...usual, discount_type: 'Percentage' };
  return [
    {
      ...percent,
      coupon_code: 'FIRST10',
      coupon_name: 'First booking',
      coupon_description: '10% off',
      discount_value: 10,
      is_public: true,
    },
    {
      ...usual,
      coupon_code: 'FLAT1000',
      coupon_name: 'Large bookings',
      coupon_description: 'USD 1,000 off from USD 5,000',
      discount_type: 'Flat',
      discount_value: 1000,
      min_order_amount: 5000,
      currency: 'USD',
      is_public: true,
    },
    { ...percent, coupon_code: 'GUEST5', coupon_name: 'Guests', coupon_description: '5% off', discount_value: 5, is_public: false },
  ];
});

freightPrices.seed(() => {
  const lane = { from: portOf('Chennai')._id, to: portOf('Port Klang')._id, container: choiceOf('unit', '20 ft')._id };
  const prices = [240, 255, 262, 270, 285, 300, 310, 345, 380];
  return prices.map((price, i) => ({ ...lane, price, currency: 'USD', carrier: `${PLACES[i]} Lines`, days: 11 - i }));
});
