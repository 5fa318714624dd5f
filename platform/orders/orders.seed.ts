import type { Choice } from '@app/records/lists';
import type { OrderShipping, OrderStep } from '@app/records/orders';
import { COMPANIES, organizationOf } from '../businesses/companies';
import { organizations } from '../businesses/organizations';
import { countries } from '../lists/countries';
import { choiceOf } from '../lists/master-lists';
import { cities } from '../lists/places';
import { ports } from '../lists/ports';
import { units } from '../lists/units';
import { world } from '../world';
import { type OrderRow, orders, type OrderState, type Side } from './orders';
import {
  cancelledTruckOrder,
  cashewOrder,
  chilliOrder,
  closedPepperOrder,
  closedRiceOrder,
  cuminOrder,
  freightOrder,
  newChilliOrder,
  newPepperOrder,
  oilOrder,
  onionOrder,
  pepperOrder,
  rejectedOrder,
  riceOrder,
  truckOrder,
  turmericOrder,
  withdrawnOrder,
  type SampleOrder,
} from './sample-orders';

/** Short names for the businesses in this file. */
const NAMES: Record<string, string> = {
  KAV: 'Kaveri Agro Exports',
  DEC: 'Deccan Harvest Exports',
  MAL: 'Malabar Crest Spices',
  WAY: 'Wayanad Hill Produce',
  THI: 'Thirumalai Agro Mills',
  PAL: 'Palar Dry Fruit Imports',
  QAB: 'Qasr Al Barakah Foodstuff Trading LLC',
  SEL: 'Selat Maju Trading Sdn Bhd',
  ARU: 'Arus Teduh Freight Sdn Bhd',
  TRA: 'Trà Lĩnh Kernel Co., Ltd',
  MOR: 'Morgensiel Handelskontor GmbH',
};

const TRANSPORT_DOCUMENTS = {
  consigneeName: 'Selat Maju Trading Sdn Bhd',
  cargoType: 'Spices',
  cargoValue: 82560,
  BLType: 'House',
  BLIssueType: 'Original',
  BLCount: 3,
  containerCount: 1,
};

/** An order in short. Its quantity is in tonnes, unless `unit` says otherwise. */
type SeedOrder = [
  buyer: string,
  seller: string,
  goods: string,
  quantity: number,
  currency: string,
  total: number,
  state: OrderState,
  daysAgo: number,
  placedBy: Side,
  more?: Partial<OrderRow> & { unit?: string },
];
// prettier-ignore
const ORDERS: [SampleOrder, ...SeedOrder][] = [
  [turmericOrder, 'QAB', 'KAV', 'Turmeric finger, double polished', 48, 'USD', 82560, 'confirmed', 12, 'buyer', { debitNote: { reason: 'Fuel surcharge of the carrier', amount: 960 } }],
  [cuminOrder, 'QAB', 'KAV', 'Cumin seed, 99% purity', 12, 'USD', 37800, 'created', 1, 'buyer'],
  [newChilliOrder, 'KAV', 'THI', 'Dried red chilli, stemless', 9, 'INR', 1620000, 'created', 2, 'seller', { orderSubType: 'Bill to ship Order', parentOrderId: chilliOrder.orderId }],
  [chilliOrder, 'KAV', 'THI', 'Dried red chilli, stemless', 9, 'INR', 1620000, 'confirmed', 8, 'buyer', { deliveryPending: true }],
  [newPepperOrder, 'PAL', 'MAL', 'Black pepper, 550 g/l', 2.5, 'INR', 1700000, 'created', 1, 'seller', { requestPaymentGuarentee: true }],
  [riceOrder, 'PAL', 'DEC', 'Basmati rice 1121, steam', 20, 'INR', 1640000, 'confirmed', 10, 'buyer', { isInHalves: true }],
  [onionOrder, 'PAL', 'DEC', 'Red onion, 55 mm', 30, 'INR', 720000, 'confirmed', 20, 'buyer'],
  [pepperOrder, 'PAL', 'MAL', 'Black pepper, 550 g/l', 1, 'INR', 680000, 'confirmed', 31, 'buyer'],
  [oilOrder, 'PAL', 'THI', 'Groundnut oil, refined', 10, 'INR', 1480000, 'confirmed', 26, 'buyer', { requestPaymentGuarentee: true }],
  [cashewOrder, 'PAL', 'TRA', 'Cashew kernels W320', 16, 'USD', 114400, 'closing', 40, 'buyer', { closureBy: 'seller' }],
  [closedPepperOrder, 'QAB', 'MAL', 'Black pepper, 550 g/l', 10, 'USD', 79400, 'closed', 70, 'buyer'],
  [rejectedOrder, 'SEL', 'KAV', 'Turmeric finger, double polished', 5, 'USD', 8600, 'rejected', 33, 'buyer'],
  [withdrawnOrder, 'MOR', 'KAV', 'Turmeric finger, double polished', 3, 'USD', 5250, 'withdrawn', 45, 'buyer'],
  [freightOrder, 'KAV', 'ARU', 'Mumbai – Port Klang', 1, 'USD', 2350, 'confirmed', 6, 'buyer', { orderCategory: 'FF Order', unit: '20 ft', transport: TRANSPORT_DOCUMENTS }],
  [cancelledTruckOrder, 'KAV', 'ARU', 'Erode – Chennai', 1, 'INR', 48000, 'cancelled', 15, 'buyer', { orderCategory: 'LT Order', unit: 'truck' }],
];
/** What Palar has bought in turn, one closed order a week, to fill its lists. */
const CLOSED_ORDERS: [seller: string, goods: string, tonnes: number, price: number][] = [
  ['DEC', 'Basmati rice 1121, steam', 18, 82000],
  ['MAL', 'Black pepper, 550 g/l', 2, 680000],
  ['THI', 'Groundnut oil, refined', 6, 148000],
];
/** Credit notes for some of them. */
const CREDIT_NOTES: Record<number, OrderRow['creditNote']> = { 0: { amount: 12400 }, 3: { amount: 8200, isSettled: true } };
const SUB_TYPES = ['BNPL ORDER', 'PDC Order', 'Trade Insurance'];
/** The steps that follow the creation of an order, by the state that it has reached. */
const STEPS: Record<OrderState, OrderStep['action'][]> = {
  created: [],
  confirmed: ['accepted'],
  rejected: ['rejected'],
  withdrawn: ['withdrawn'],
  cancelled: ['accepted', 'cancelled'],
  closing: ['accepted', 'closing'],
  closed: ['accepted', 'closing', 'closed'],
};

orders.seed(() => {
  const businessId = (name: string) => organizationOf(NAMES[name] ?? name)._id;
  /** The terms that Palar has agreed on with its sellers. */
  const usualTerms = {
    order_type: choice('order-type', 'Repeat order'),
    quality_description: 'As the approved sample',
    payment_terms: 'Bank transfer within 30 days',
  };
  const row = (no: number, order: SeedOrder) => {
    const [buyerName, sellerName, goods, quantity, currencyCode, grandTotal, state, days, placedBy, { unit = 'MT', ...more } = {}] = order;
    const buyer = businessId(buyerName);
    const seller = businessId(sellerName);
    const unitName = units.find(u => u.unit_code === unit)?.unit_description;
    const sold = { itemSourceId: '', itemSourceType: 'Product', itemName: goods, unitCode: unit, unitName };
    const [placer, other] = placedBy === 'buyer' ? [buyer, seller] : [seller, buyer];
    const doer = (action: string) => {
      if (action === 'arrived') return seller;
      return ['created', 'withdrawn', 'closed'].includes(action) ? placer : other;
    };
    // Transport begins at the business that has ordered it. A forwarder ("FF Order") takes the goods abroad, a truck ("LT Order") doesn't.
    const from = more.orderCategory ? buyer : seller;
    const to = more.orderCategory === 'FF Order' ? seller : buyer;
    return {
      _id: String(no),
      buyer,
      seller,
      placedBy,
      state,
      goods,
      lines: [{ ...sold, quantity, rate: grandTotal / quantity, amount: grandTotal, amountWithTax: 0 }],
      hasInvoice: true,
      currencyCode,
      grandTotal,
      orderCategory: 'Trade Agreement',
      requestPaymentGuarentee: false,
      paymentDueDate: world.day(30 - days),
      acknowledged: false,
      createdAt: world.at(-days, 'd'),
      steps: (['created', ...STEPS[state], ...(more.deliveryPending ? (['arrived'] as const) : [])] as const).map((action, i, all) => ({
        action,
        organizationId: doer(action),
        // The steps are spread evenly over the time since the order was made.
        at: world.at(-days * (1 - i / (all.length + 1)), 'd'),
      })),
      form: {
        ...(buyerName === 'PAL' && { order_details: usualTerms }),
        shipping_details: shippingOf(from, to, world.day(26 - days)),
      },
      ...more,
    } as OrderRow;
  };
  const closedOrders = Array.from({ length: 24 }, (_, i): SeedOrder => {
    const [seller, goods, tonnes, price] = CLOSED_ORDERS[i % CLOSED_ORDERS.length];
    return ['PAL', seller, goods, tonnes, 'INR', tonnes * price, 'closed', 50 + 7 * i, 'buyer', { creditNote: CREDIT_NOTES[i] }];
  });
  const riceFor = (buyer: string, state: OrderState, daysAgo: number, more?: Partial<OrderRow>): SeedOrder =>
    [buyer, 'DEC', 'Basmati rice 1121, steam', 20, 'USD', 18200, state, daysAgo, 'buyer', more]; // prettier-ignore
  const companiesIn = (group: string) => COMPANIES.filter(({ name }) => name.startsWith(group)).map(({ name }) => name);
  const shops = companiesIn('Wadi Sifr');
  // The account "ack" has to confirm that nothing is left to pay for these orders.
  const acknowledging = COMPANIES.find(company => company.people[0]?.account === 'ack')!.name;
  return [
    ...ORDERS.map(([{ orderId }, ...order]) => row(orderId, order)),
    ...closedOrders.map((order, i) => row(closedRiceOrder.orderId + i, order)),
    ...companiesIn('Khor Zafra').map((buyer, i) => row(5040 + i, riceFor(buyer, 'created', 3))),
    row(truckOrder.orderId, ['SEL', 'ARU', 'Port Klang to Penang', 2, 'MYR', 3800, 'created', 1, 'buyer', { orderCategory: 'LT Order', unit: 'truck' }]), // prettier-ignore
    ...[5044, 5045].map(no => row(no, riceFor(acknowledging, 'confirmed', 3))),
    ...SUB_TYPES.map((orderSubType, i) => row(5047 + i, riceFor(shops[i], 'confirmed', 14 + i, { orderSubType }))),
    row(5050, ['DEC', 'WAY', 'Black pepper, 550 g/l', 1, 'INR', 652000, 'confirmed', 9, 'buyer']),
    row(5051, ['DEC', 'WAY', 'Black pepper, 550 g/l', 2, 'INR', 1290000, 'closed', 75, 'buyer', { creditNote: { amount: 15500 } }]),
  ];
});

function choice(list: string, name: string): Choice {
  const { _id, category_name } = choiceOf(list, name);
  return { _id, category_name };
}

/** From the main port of one country to that of the other. Within a country, goods go by road between the ports of the two towns. */
function shippingOf(from: string, to: string, expected_date_of_arrival?: string): OrderShipping {
  const countryOf = (id: string) => countries.need(organizations.need(id).organization_country);
  const isAbroad = countryOf(from) !== countryOf(to);
  const portsOf = (id: string) => {
    const { organization_country: country, organization_city } = organizations.need(id);
    const town = cities.get(organization_city)?.city_name;
    return ports
      .filter(p => p.country === country && p.tag === 'SEA' && (isAbroad ? !!p.is_default : p.city === town))
      .map(({ _id, name, city }) => ({ _id, name, city }));
  };
  return {
    mode_of_shipment: choice('mode-of-shipment', isAbroad ? 'Sea' : 'Road'),
    // In orders, this is the port of loading.
    port_of_destination: portsOf(from),
    destination_of_country: [countryOf(from)],
    port_of_arrival: portsOf(to),
    destination_of_arrival: [countryOf(to)],
    expected_date_of_arrival,
    incoterms: choice('incoterm', isAbroad ? 'CIF' : 'DAP'),
    requiredDocuments: ['Commercial invoice', 'Packing list'],
  };
}
