import { localDay, toStoredDay } from '@app/core/dates';
import { organizationOf } from '../businesses/companies';
import { chilliOrder } from '../orders/sample-orders';
import { accountOf } from '../people/people';
import { world } from '../world';
import { bankAccounts } from './bank-accounts';
import { settle } from './ledger';
import { type Outsider, type PaymentRow, payments } from './payments';

/** Kaveri's suppliers that have no business on this platform. The last one can't receive money from a wallet. */
const CLEARING: Outsider = { name: 'Mundra Clearing', systemUserId: '790001' };
const ROADLINES: Outsider = { name: 'Sahyadri Roadlines', systemUserId: '790002' };
const LABORATORY: Outsider = { name: 'Erode Spice Laboratory', systemUserId: '790003' };
const PORTERS: Outsider = { name: 'Porters of the old market' };
const MILL = 'Thirumalai Agro Mills';
const HILLS = 'Wayanad Hill Produce';

/** The other side (a business by its name), the amount, the payment mode, and how many days ago. */
type Moved = [with_: string | Outsider, amount: number, mode: string, days: number, status?: PaymentRow['status']];
/** Newest first. Amounts that Kaveri received are above 0, those that it paid below. */
const MOVED: Moved[] = [
  [{ name: 'Canara Coastal Bank' }, -50000, 'Bank', 0.1, 'Initiated'],
  [CLEARING, -96400, 'Wallet', 1],
  [{ name: 'Godavari Settlement Bank' }, 25000, 'UPI', 2],
  ['Qasr Al Barakah Foodstuff Trading LLC', 412500, 'Bank transfer', 2.2],
  [MILL, -146250, 'Wallet', 6],
  [ROADLINES, -65800, 'Wallet', 7, 'Declined'],
  [{ name: 'Nilgiri Union Bank' }, -30000, 'Bank', 9, 'Failed'],
];
/** Payments that repeat every two weeks. */
const USUAL: Moved[] = [
  [LABORATORY, -4720, 'Wallet', 0],
  [ROADLINES, -38500, 'Wallet', 3],
  ['Selat Maju Trading Sdn Bhd', 186000, 'Bank transfer', 5],
  [HILLS, -52300, 'Wallet', 8],
  [{ name: 'Canara Coastal Bank' }, -75000, 'Bank', 10],
  [{ name: 'Godavari Settlement Bank' }, 40000, 'UPI', 12],
];

/** Requests to Kaveri: who asks, the amount, the purpose, in how many days it is due, and for which order. */
type Asked = [receiver: string | Outsider, amount: number, remarks: string, days: number, order?: string];
const ASKED: Asked[] = [
  [CLEARING, 112400, 'Customs clearance, turmeric for Jebel Ali', 1],
  [MILL, 308000, 'Invoice TAM/2612/88', 11, chilliOrder.id],
  [ROADLINES, 65800, 'Truck to Cochin port', 16],
  [MILL, 910000, 'Invoice TAM/2612/91', 17, chilliOrder.id],
  [PORTERS, 3600, 'Loading, 12 hours', 18],
];
const SMALL: [receiver: string | Outsider, remarks: string][] = [
  [LABORATORY, 'Residue test'],
  [ROADLINES, 'Waiting time at the port'],
  [HILLS, 'Samples of pepper'],
  [CLEARING, 'Certificate of origin'],
];

const FIRST = 7101;

/** The seeded payments through wallets, and the open requests. */
export function walletMovements(): (Omit<PaymentRow, '_id'> & { _id: string })[] {
  const [kaveri] = accountOf('meena').organizations;
  const [palar] = accountOf('divya').organizations;
  const party = (who: string | Outsider) => (typeof who === 'string' ? { id: organizationOf(who)._id } : { id: '', outsider: who });
  const movement = (own: string, [who, amount, mode, days, status = 'Accepted']: Moved) => {
    const { id, outsider } = party(who);
    const isOut = amount < 0;
    const account = bankAccounts.find(a => a.organization === own && a.bankName === outsider?.name);
    const kind: PaymentRow['kind'] = account ? 'withdrawal' : isOut || id ? 'transfer' : 'top-up';
    return {
      kind,
      payer: isOut ? own : id,
      receiver: isOut ? id : own,
      outsider,
      account: account?._id,
      recordedBy: own,
      amount: Math.abs(amount),
      status,
      paymentDate: world.at(-days, 'd'),
      paymentModeName: mode,
    };
  };
  const request = ([who, amount, remarks, days, order]: Asked, i: number) => {
    const { id, outsider } = party(who);
    return {
      kind: order ? ('order' as const) : ('transfer' as const),
      payer: kaveri,
      receiver: id,
      outsider,
      recordedBy: id,
      amount,
      remarks,
      order,
      status: 'Requested' as const,
      dueDate: toStoredDay(localDay(world.at(days, 'd'))),
      paymentDate: world.at(-1 - i, 'd'),
      paymentModeName: 'Wallet',
    };
  };
  const older = Array.from({ length: 33 }, (_, i): Moved => {
    const [who, amount, mode, days] = USUAL[i % USUAL.length];
    return [who, amount, mode, 12 + days + 14 * Math.floor(i / USUAL.length)];
  });
  const small = Array.from({ length: 18 }, (_, i): Asked => {
    const [who, remarks] = SMALL[i % SMALL.length];
    return [who, 1200 + 850 * i, remarks, 20 + i];
  });
  // The first payment, a withdrawal, arrives tomorrow.
  world.later(86400, () => settle(payments.need(FIRST)));
  return [
    ...[...MOVED, ...older].map(moved => movement(kaveri, moved)),
    ...[...ASKED, ...small].map(request),
    movement(palar, [{ name: 'Godavari Settlement Bank' }, 500000, 'Bank transfer', 11]),
    movement(palar, [{ name: 'Godavari Settlement Bank' }, 740000, 'Bank transfer', 40]),
  ].map((row, i) => ({
    ...row,
    _id: String(FIRST + i),
    channel: 'wallet' as const,
    currencyCode: 'INR',
    paymentModeId: '',
    referenceNumber: row.status === 'Accepted' ? `ZGWBN${27003118842 - i * 7919}` : '',
    media: [],
  }));
}
