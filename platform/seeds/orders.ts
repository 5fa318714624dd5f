/*
 * Builds a fixed book of orders, one row per deal for both sides, and derives from it the
 * documents that each side sees. Short tuples pass through `row`, which fills in defaults and
 * turns ages in days into dates. Order numbers follow from a tuple's position, so the sequence of
 * the tuples is part of the data. `documentsOf` stores nothing: it reads the order's present state
 * at each call, so both sides see a change at once.
 */
import { type Row, table, type World } from '../world';
import { organizationOf, organizations } from './organizations';
import { accountOf } from './people';

export type OrderState = 'created' | 'confirmed' | 'rejected' | 'withdrawn' | 'cancelled' | 'closing' | 'closed';

/** One order, which its buyer and its seller see as documents of their own. The id is the order's number. */
export interface OrderRow extends Row {
  buyer: string;
  seller: string;
  /** Who made it; the other side has to answer. */
  by: 'buyer' | 'seller';
  /**
   * Decides in `documentsOf` which status both sides read and whether there is an invoice.
   */
  state: OrderState;
  goods: string;
  quantity: number;
  unit: string;
  currencyCode: string;
  grandTotal: number;
  orderCategory: string;
  orderSubType?: string;
  /**
   * The number of another order, which is that order's `_id` as a number.
   */
  parentOrderId?: number;
  requestPaymentGuarentee: boolean;
  /**
   * In the order's own currency, like `grandTotal`. The seeded payments hold their own amounts, so
   * both have to be changed together.
   */
  paid: number;
  paymentDueDate?: string;
  /** Whether the buyer has confirmed that nothing is left to pay. */
  acknowledged: boolean;
  /** Arrived, but not yet received by the buyer. */
  deliveryPending?: boolean;
  /** A change of what was agreed waits for an answer. */
  isAmended?: boolean;
  /** The seller has added to the invoice, and the buyer hasn't agreed yet. */
  isDebited?: boolean;
  createdAt: string;
}

/**
 * Every code used in the tuples below needs an entry here, as organisations are looked up by the
 * full name.
 */
const NAMES: Record<string, string> = {
  KAV: 'Kaveri Agro Exports',
  DEC: 'Deccan Harvest Exports',
  MAL: 'Malabar Crest Spices',
  THI: 'Thirumalai Agro Mills',
  PAL: 'Palar Dry Fruit Imports',
  QAB: 'Qasr Al Barakah Foodstuff Trading LLC',
  SEL: 'Selat Maju Trading Sdn Bhd',
  ARU: 'Arus Teduh Freight Sdn Bhd',
  TRA: 'Trà Lĩnh Kernel Co., Ltd',
  MOR: 'Morgensiel Handelskontor GmbH',
};

/** Buyer, seller, goods, tonnes, currency, total, state, paid, days since, who made it. */
type Line = [string, string, string, number, string, number, OrderState, number, number, 'buyer' | 'seller', Partial<OrderRow>?];
/**
 * The first line becomes order 5001, the next 5002, and so on. Add new lines at the end at most:
 * one put in between shifts the later numbers, while `parentOrderId: 5004` and the payments seeded
 * for 5001 and 5007 refer to fixed ones.
 */
const ORDERS: Line[] = [
  [
    'QAB',
    'KAV',
    'Turmeric finger, double polished',
    48,
    'USD',
    82560,
    'confirmed',
    41280,
    12,
    'buyer',
    { isAmended: true, isDebited: true },
  ],
  ['QAB', 'KAV', 'Cumin seed, 99% purity', 12, 'USD', 37800, 'created', 0, 1, 'buyer'],
  [
    'KAV',
    'THI',
    'Dried red chilli, stemless',
    9,
    'INR',
    1620000,
    'created',
    0,
    2,
    'seller',
    { orderSubType: 'Bill to ship Order', parentOrderId: 5004 },
  ],
  ['KAV', 'THI', 'Dried red chilli, stemless', 9, 'INR', 1620000, 'confirmed', 0, 8, 'buyer', { deliveryPending: true }],
  ['PAL', 'MAL', 'Black pepper, 550 g/l', 2.5, 'INR', 1700000, 'created', 0, 1, 'seller', { requestPaymentGuarentee: true }],
  ['PAL', 'DEC', 'Basmati rice 1121, steam', 20, 'INR', 1640000, 'confirmed', 0, 10, 'buyer'],
  ['PAL', 'DEC', 'Red onion, 55 mm', 30, 'INR', 720000, 'confirmed', 300000, 20, 'buyer'],
  ['PAL', 'MAL', 'Black pepper, 550 g/l', 1, 'INR', 680000, 'confirmed', 0, 31, 'buyer', { requestPaymentGuarentee: true }],
  ['PAL', 'THI', 'Groundnut oil, refined', 10, 'INR', 1480000, 'confirmed', 0, 26, 'buyer'],
  ['PAL', 'TRA', 'Cashew kernels W320', 16, 'USD', 114400, 'closing', 0, 40, 'buyer'],
  ['QAB', 'MAL', 'Black pepper, 550 g/l', 10, 'USD', 79400, 'closed', 79400, 70, 'buyer', { acknowledged: true }],
  ['SEL', 'KAV', 'Turmeric finger, double polished', 5, 'USD', 8600, 'rejected', 0, 33, 'buyer'],
  ['MOR', 'KAV', 'Turmeric finger, double polished', 3, 'USD', 5250, 'withdrawn', 0, 45, 'buyer'],
  [
    'KAV',
    'ARU',
    'Chennai to Port Klang',
    1,
    'USD',
    2350,
    'confirmed',
    0,
    6,
    'buyer',
    { orderCategory: 'FF Order', unit: '20 ft', isAmended: true },
  ],
  ['KAV', 'ARU', 'Erode to Chennai', 1, 'INR', 48000, 'cancelled', 0, 15, 'buyer', { orderCategory: 'LT Order', unit: 'truck' }],
];
/** One a week back, long settled: they fill the lists of Palar. */
const SETTLED = ['DEC', 'MAL', 'THI'];
/**
 * Goods, tonnes and price per tonne in INR.
 */
const SETTLED_GOODS: Record<string, [string, number, number]> = {
  DEC: ['Basmati rice 1121, steam', 18, 82000],
  MAL: ['Black pepper, 550 g/l', 2, 680000],
  THI: ['Groundnut oil, refined', 6, 148000],
};

export const orders = table<OrderRow>('order', 93, world => {
  // Payment falls due 30 days after the order was made: one of 12 days ago has 18 days left, one
  // of 31 days ago is a day late. `more` is spread last so that a line can override the defaults,
  // as the freight orders do with `unit` and `orderCategory`.
  const row = (
    no: number,
    buyer: string,
    seller: string,
    [, , goods, quantity, currencyCode, grandTotal, state, paid, days, by, more]: Line,
  ) => ({
    _id: String(no),
    buyer,
    seller,
    by,
    state,
    goods,
    quantity,
    unit: 'MT',
    currencyCode,
    grandTotal,
    orderCategory: 'Trade Agreement',
    requestPaymentGuarentee: false,
    paid,
    paymentDueDate: world.at(30 - days, 'd'),
    acknowledged: false,
    createdAt: world.at(-days, 'd'),
    ...more,
  });
  const id = (key: string) => organizationOf(world, NAMES[key])._id;
  // Takes the three sellers in turn, eight orders each, aged from 50 days (i = 0) to 211 days (i =
  // 23). Total and paid are the same product, for DEC 18 * 82000 = 1476000, so nothing is left to
  // pay.
  const settled = Array.from({ length: 24 }, (_, i): Line => {
    const seller = SETTLED[i % 3];
    const [goods, tonnes, price] = SETTLED_GOODS[seller];
    return ['PAL', seller, goods, tonnes, 'INR', tonnes * price, 'closed', tonnes * price, 50 + 7 * i, 'buyer', { acknowledged: true }];
  });
  // Only the first organisation of this account gets the two closed orders below.
  const [acknowledging] = accountOf(world, 'ack').organizations;
  const buyers = organizations(world)
    .filter(o => o.organization_name.startsWith('Khor Zafra'))
    .map(o => o._id);
  // The buyer is left blank because `row` takes both parties from its own arguments and skips the
  // first two places of the line.
  const rice = (state: OrderState, paid: number): Line => [
    '',
    'DEC',
    'Basmati rice 1121, steam',
    20,
    'USD',
    18200,
    state,
    paid,
    3,
    'buyer',
  ];
  // The number ranges must not meet: 15 lines give 5001 to 5015, the 24 settled ones 5016 to 5039,
  // and the buyers start at 5040. That leaves room for four buyers before 5044. One more line in
  // ORDERS would already reach 5040.
  return [
    ...[...ORDERS, ...settled].map((line, i) => row(5001 + i, id(line[0]), id(line[1]), line)),
    ...buyers.map((buyer, i) => row(5040 + i, buyer, id('DEC'), rice('created', 0))),
    ...[5044, 5045].map(no => row(no, acknowledging, id('DEC'), rice('closed', 18200))),
  ];
});

/**
 * Types that are missing here, PO and SO, serve as their own prefix: PO-5001, but INV-5001.
 */
const SHORT: Record<string, string> = { Invoice: 'INV', 'Invoice Debit Note': 'IDN' };

/** The parts of an order that one of its two businesses has in its files, with the status that they have there. */
export function documentsOf(world: World, organization: string) {
  return orders(world)
    .filter(o => o.buyer === organization || o.seller === organization)
    .flatMap(order => {
      const buying = order.buyer === organization;
      // True when this business made the order, on whichever side it stands: for a seller's own
      // order both comparisons are false, and so equal.
      const own = (order.by === 'buyer') === buying;
      // Only a created order reads differently on the two sides. Order 5002, made by its buyer, is
      // "Requested" for the buyer and "Initialized" for the seller, who has to answer. A closing
      // order still reads "Confirmed".
      const status: Record<OrderState, string> = {
        created: own ? 'Requested' : 'Initialized',
        confirmed: 'Confirmed',
        closing: 'Confirmed',
        rejected: 'Rejected',
        withdrawn: 'Withdrawn',
        cancelled: 'Cancelled',
        closed: 'Closed',
      };
      const agreed = ['confirmed', 'closing', 'closed'].includes(order.state);
      // The last digit tells the parts of an order apart: 5001 gives 50011 for the PO, 50012 for
      // the SO, 50013 for the invoice and 50014 for the debit note. Both sides share the ids of
      // the last two.
      const document = (n: number, documentType: string, documentStatus: string) => ({
        order,
        id: Number(order._id) * 10 + n,
        documentType,
        documentStatus,
        docNumber: `${SHORT[documentType] ?? documentType}-${order._id}`,
      });
      // The order itself is listed in every state, the invoice only once the order is agreed. The
      // debit note comes from the seller, so its status depends on the side and not on who made
      // the order.
      return [
        document(buying ? 1 : 2, buying ? 'PO' : 'SO', status[order.state]),
        ...(agreed ? [document(3, 'Invoice', 'Confirmed')] : []),
        ...(order.isDebited ? [document(4, 'Invoice Debit Note', buying ? 'Initialized' : 'Requested')] : []),
      ];
    });
}

/**
 * Goes by the `paid` field of the row, while the function of the same name in payments.ts adds up
 * accepted payments. Order 5001 with 41280 of 82560 is "Partially Paid"; paying too much still
 * counts as "Paid".
 */
export const paymentStatusOf = (order: OrderRow): string =>
  order.paid >= order.grandTotal ? 'Paid' : order.paid > 0 ? 'Partially Paid' : 'Unpaid';
