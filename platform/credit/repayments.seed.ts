import { settle } from '../money/ledger';
import { type PaymentRow, payments } from '../money/payments';
import { world } from '../world';
import { drawings } from './drawings';
import { LENDER } from './lender';
import { costOf, tradeLoans } from './trade-loans';
import { ACTIVE } from './trade-loans.seed';

/** Of money drawn to pay a seller: how much was paid back, and how many days ago. */
const DRAWN: Record<string, [amount: number, days: number, status?: PaymentRow['status']]> = {
  9105: [60000, 2],
  // The bank has it, and the lender hasn't booked it yet.
  9107: [40000, 0.2, 'Initiated'],
  9109: [45000, 14],
  9110: [38000, 30],
};

const FIRST = 7301;

type Paid = [loan: string, payer: string, amount: number, at: string, status?: PaymentRow['status']];

/** What has been paid back to lenders so far, through the gateway. */
export function repayments(): (Omit<PaymentRow, '_id'> & { _id: string })[] {
  const ofTrade = tradeLoans.all().flatMap((loan): Paid[] => {
    if (loan.closedOn) return [[loan._id, loan.organization, costOf(loan), loan.closedOn]];
    const [, , , , , amount] = ACTIVE.find(([no]) => String(no) === loan._id) ?? [];
    return amount ? [[loan._id, loan.organization, amount, world.at(-7, 'd')]] : [];
  });
  const failed: Paid = ['3107', tradeLoans.need('3107').organization, 150000, world.at(-8, 'd'), 'Failed'];
  const ofDrawings = Object.entries(DRAWN).map(([loan, [amount, days, status]]): Paid => {
    return [loan, drawings.need(loan).organization, amount, world.at(-days, 'd'), status];
  });
  const rows = [failed, ...ofTrade, ...ofDrawings];
  // What the bank has is booked tomorrow.
  const waiting = rows.findIndex(([, , , , status]) => status === 'Initiated');
  world.later(86400, () => settle(payments.need(FIRST + waiting)));
  return rows.map(([loan, payer, amount, paymentDate, status = 'Accepted'], i) => ({
    _id: String(FIRST + i),
    kind: 'loan',
    loan,
    payer,
    receiver: '',
    outsider: { name: LENDER },
    by: payer,
    way: 'gateway',
    taken: status !== 'Failed',
    amount,
    currencyCode: 'INR',
    status,
    paymentDate,
    paymentModeId: '',
    paymentModeName: 'Payment Gateway',
    referenceNumber: status === 'Accepted' ? `VCR${880100 + i}` : '',
    media: [],
  }));
}
