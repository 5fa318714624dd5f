import { MALAYSIA } from '@app/core/ids';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderPayment } from '@app/records/orders';
import type { Organization } from '@app/records/people';
import type { Side } from '../order-sides';
import { type OrderAction, nextOrderSteps, smallActions } from './next-steps';

/** The differences from an order with five rupees still due. */
interface Situation {
  status: string | [buyer: string, seller: string];
  due?: number | 'unknown';
  last?: 'created' | 'accepted' | 'arrived' | 'delivered';
  /** An unconfirmed payment, and who recorded it. Without a side, a lender has paid. */
  sent?: [amount: number, by?: 'buyer' | 'seller'];
  currency?: string;
  isDisputed?: boolean;
  isChangeAnswered?: boolean;
  more?: Partial<OmsOrderDetail>;
}
const AT = '2026-12-20T08:00:00.000Z';

/** The next steps of an order in this situation, for one side. */
function next(side: Side, { status, due = 5, last = 'accepted', sent, currency = 'INR', more, ...known }: Situation) {
  const [buyerStatus, sellerStatus] = Array.isArray(status) ? status : [status, status];
  const [amount, createdOrgId] = sent ?? [];
  const paymentModeName = createdOrgId ? 'Cash' : 'Trade credit';
  const payment = { id: 1, paymentStatus: 'Initiated', amount, currencyCode: currency, createdOrgId, paymentModeName };
  storage.setRecord('organization', { ...storage.record('organization'), _id: side === 'purchase' ? 'buyer' : 'seller' } as Organization);
  const order = {
    customerOrganizationId: 'buyer',
    vendorOrganizationId: 'seller',
    steps: [{ action: last, organizationId: 'buyer', at: AT }],
    customer_data: { business_name: 'Buyer' },
    vendor_data: { business_name: 'Seller' },
    order_data: {
      buyerStatus,
      sellerStatus,
      tradeType: 'Buy',
      currencyCode: currency,
      grandTotal: 5,
      paymentDueAmount: due === 'unknown' ? undefined : due,
      paymentDueDate: '2027-02-10T12:00:00.000Z',
    },
    payments: sent ? [payment as OrderPayment] : [],
    ...more,
  } as unknown as OmsOrderDetail;
  return nextOrderSteps(order, side, known);
}

/** What one side sees: the title or the text of the next step, by its translation key, and the main button. */
type Seen = [text?: string, button?: OrderAction];
const CONFIRMED = 'Order Confirmed';
const CHANGING = 'Amendment Pending';
const SENT: [string, string] = ['Order Initiated', 'Order Pending'];
const CLOSING: [string, string] = ['Closure Pending', 'Closure Initiated'];
const TRANSPORT = { orderCategory: 'FF Order' };

it.each<[name: string, situation: Situation, buyer: Seen, seller: Seen]>([
  ['sent', { status: SENT, last: 'created' }, ['wait-for-answer'], ['answer-the-order', 'accept-order']],
  ['sent, with a total without a currency', { status: SENT, last: 'created', currency: '' }, ['wait-for-answer'], ['answer-the-order']],
  ['agreed', { status: CONFIRMED }, ['pay-for-the-order', 'pay-now'], ['wait-for-payment', 'record-payment']],
  [
    'agreed in dollars',
    { status: CONFIRMED, currency: 'USD' },
    ['pay-for-the-order', 'record-payment'],
    ['wait-for-payment', 'record-payment'],
  ],
  [
    'agreed and guaranteed',
    { status: CONFIRMED, more: { requestPaymentGuarentee: true } },
    ['pay-for-the-order', 'pay-now'],
    ['wait-for-payment', 'record-payment'],
  ],
  [
    'agreed, with a debit note',
    { status: CONFIRMED, more: { debitNote: { amount: 2 } } },
    ['pay-for-the-order', 'pay-now'],
    ['wait-for-payment', 'record-payment'],
  ],
  [
    'agreed, with the goods due before the money',
    { status: CONFIRMED, more: { shipping_details: { expected_date_of_arrival: '2027-01-25T12:00:00.000Z' } } },
    ['wait-for-goods', 'pay-now'],
    ['deliver-goods', 'record-payment'],
  ],
  ['agreed, with an unknown balance', { status: CONFIRMED, due: 'unknown' }, ['balance-unknown'], ['balance-unknown']],

  ['paid in part', { status: CONFIRMED, sent: [2, 'buyer'] }, ['pay-for-the-order', 'pay-now'], ['check-the-payment', 'check-the-payment']],
  ['paid', { status: CONFIRMED, sent: [5, 'buyer'] }, ['wait-for-payment-answer'], ['check-the-payment', 'check-the-payment']],
  [
    'paid, according to the seller',
    { status: CONFIRMED, sent: [5, 'seller'] },
    ['check-the-payment', 'check-the-payment'],
    ['wait-for-payment-answer'],
  ],
  ['paid by a lender', { status: CONFIRMED, sent: [5] }, ['wait-for-the-money'], ['wait-for-the-money']],

  ['arrived', { status: CONFIRMED, last: 'arrived' }, ['confirm-delivery', 'confirm-delivery'], ['wait-for-delivery', 'record-payment']],
  ['arrived and paid', { status: CONFIRMED, last: 'arrived', due: 0 }, ['confirm-delivery', 'confirm-delivery'], ['wait-for-delivery']],
  ['received', { status: CONFIRMED, last: 'delivered' }, ['pay-for-the-order', 'pay-now'], ['wait-for-payment', 'record-payment']],
  ['paid, but not delivered', { status: CONFIRMED, due: 0 }, ['wait-for-goods'], ['deliver-goods']],
  ['done', { status: CONFIRMED, last: 'delivered', due: 0 }, ['close-the-order', 'close-order'], ['close-the-order', 'close-order']],
  ['done and disputed', { status: CONFIRMED, last: 'delivered', due: 0, isDisputed: true }, ['close-the-order'], ['close-the-order']],

  ['to be changed', { status: CHANGING }, ['decide-the-change', 'pay-now'], ['decide-the-change', 'record-payment']],
  [
    'to be changed, which this side has already decided',
    { status: CHANGING, isChangeAnswered: true },
    ['wait-for-change', 'pay-now'],
    ['wait-for-change', 'record-payment'],
  ],
  [
    'to be changed, and has arrived',
    { status: CHANGING, last: 'arrived' },
    ['confirm-delivery', 'confirm-delivery'],
    ['wait-for-delivery', 'record-payment'],
  ],

  ['to be closed unpaid', { status: CLOSING, last: 'delivered' }, ['confirm-the-closure-unpaid'], ['wait-for-closure-unpaid']],
  ['to be closed before it is delivered', { status: CLOSING, due: 0 }, ['confirm-the-closure-text'], ['wait-for-closure-text']],
  ['to be closed, and has just arrived', { status: CLOSING, last: 'arrived', due: 0 }, ['confirm-delivery'], ['wait-for-delivery']],
  ['to be closed', { status: CLOSING, last: 'delivered', due: 0 }, ['confirm-the-closure-text', 'close-order'], ['wait-for-closure-text']],
  ['closed', { status: 'Order Closed', due: 0 }, [], []],
  ['closed before a payment was confirmed', { status: 'Order Closed', sent: [5, 'buyer'] }, [], [undefined, 'check-the-payment']],

  ['withdrawn', { status: 'Order Withdrawn' }, [undefined, 'order-again'], []],
  ['rejected', { status: 'Order Rejected' }, [undefined, 'order-again'], []],
  ['rejected, after a proposal that has ended', { status: 'Order Rejected', more: { proposalId: '1' } }, [], []],
  ['cancelled', { status: 'Order Cancelled' }, [], []],

  [
    'sent to a carrier',
    { status: SENT, last: 'created', more: TRANSPORT },
    ['wait-for-carrier-text'],
    ['answer-the-transport-text', 'accept-order'],
  ],
  [
    'agreed with a carrier',
    { status: CONFIRMED, more: TRANSPORT },
    ['pay-for-the-order', 'close-order'],
    ['wait-for-payment', 'close-order'],
  ],
])('the next step and the main button of an order that is %s', (_, situation, buyer, seller) => {
  const amount = `${situation.currency ?? 'INR'}\u00a05.00`;
  const sides = [
    { side: 'purchase', partner: 'Seller', seen: buyer },
    { side: 'sale', partner: 'Buyer', seen: seller },
  ] as const;
  for (const { side, partner, seen } of sides) {
    const [text, button] = seen;
    const { steps, mainAction } = next(side, situation);
    expect(mainAction).toBe(button);
    if (text) expect([steps[0].title, steps[0].text]).toContain(translate(text, { name: partner, amount }));
    else expect(steps).toEqual([]);
  }
});

it('doesn’t offer the gateway to a buyer abroad, because it takes only banks in India', () => {
  storage.setRecord('organization', { organization_country: { _id: MALAYSIA } } as Organization);
  const { mainAction } = next('purchase', { status: CONFIRMED });
  expect(mainAction).toBe('record-payment');
});

it('offers to order again from a proposal that is still valid', () => {
  const { steps, mainAction } = next('purchase', { status: 'Order Rejected', more: { proposalId: '1', orderAgain: '/again' } });
  expect([steps[0].title, mainAction]).toEqual([translate('order-again'), 'order-again']);
});

it('shows small buttons for the other actions, but not for that of the main button', () => {
  const smallButtons = (situation: Situation) => {
    const known = next('purchase', situation);
    return known.steps.flatMap(step => smallActions(step, known));
  };
  const note = { deliveryNote: 7 };
  expect(smallButtons({ status: CONFIRMED, more: note })).toEqual(['record-payment', 'confirm-delivery', 'close-order']);
  expect(smallButtons({ status: CONFIRMED, last: 'arrived', more: note })).toEqual(['pay-now', 'record-payment', 'close-order']);
  expect(smallButtons({ status: CONFIRMED, last: 'delivered', due: 0 })).toEqual([]);
  expect(smallButtons({ status: CLOSING, last: 'arrived', more: note })).toEqual(['confirm-delivery']);
  // No payment is offered for an order that is about to be closed.
  expect(smallButtons({ status: CLOSING, more: note })).toEqual(['confirm-delivery']);
});

it.each<[Side, Situation, (string | undefined)[]]>([
  ['purchase', { status: SENT }, ['order-acceptance']],
  ['sale', { status: CONFIRMED }, ['order-payment']],
  ['sale', { status: CONFIRMED, sent: [5, 'buyer'] }, []],
  ['sale', { status: CHANGING }, ['order-payment']],
  ['sale', { status: CLOSING }, ['order-closure']],
  ['purchase', { status: SENT, more: TRANSPORT }, []],
])('on the %s side, in situation %o, offers the reminders %o', (side, situation, kinds) => {
  expect(next(side, situation).steps.flatMap(({ reminder }) => reminder ?? [])).toEqual(kinds);
});
