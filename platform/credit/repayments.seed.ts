import { settle } from '../money/ledger';
import { type PaymentRow, payments } from '../money/payments';
import { world } from '../world';
import { drawdowns } from './drawdowns';
import { LENDER } from './lender';
import { costOf, tradeLoans } from './trade-loans';
import { ACTIVE_LOANS } from './trade-loans.seed';

/** Repayments of loans that paid a seller: the amount, and how many days ago. */
const DRAWDOWN_REPAYMENTS: Record<string, [amount: number, days: number, status?: PaymentRow['status']]> = {
  9105: [60000, 2],
  // The bank has the money, but the lender hasn't booked it yet.
  9107: [40000, 0.2, 'Initiated'],
  9109: [45000, 14],
  9110: [38000, 30],
};

const FIRST = 7301;

interface Repayment {
  loan: string;
  payer: string;
  amount: number;
  paymentDate: string;
  status?: PaymentRow['status'];
}

/** All seeded repayments to lenders, made through the gateway. */
export function repayments(): (Omit<PaymentRow, '_id'> & { _id: string })[] {
  const repaidAmounts = new Map(ACTIVE_LOANS.map(([no, , , , , repaid]) => [String(no), repaid]));
  const ofTradeLoans = tradeLoans.all().flatMap((loan): Repayment[] => {
    const { _id, organization: payer, closedOn } = loan;
    if (closedOn) return [{ loan: _id, payer, amount: costOf(loan), paymentDate: closedOn }];
    const amount = repaidAmounts.get(_id);
    return amount ? [{ loan: _id, payer, amount, paymentDate: world.at(-7, 'd') }] : [];
  });
  const failed: Repayment = {
    loan: '3107',
    payer: tradeLoans.need('3107').organization,
    amount: 150000,
    paymentDate: world.at(-8, 'd'),
    status: 'Failed',
  };
  const ofDrawdowns = Object.entries(DRAWDOWN_REPAYMENTS).map(([loan, [amount, days, status]]): Repayment => {
    return { loan, payer: drawdowns.need(loan).organization, amount, paymentDate: world.at(-days, 'd'), status };
  });
  const all = [failed, ...ofTradeLoans, ...ofDrawdowns];
  // The payment that the bank still holds is booked tomorrow.
  const unbooked = all.findIndex(({ status }) => status === 'Initiated');
  world.later(86400, () => settle(payments.need(FIRST + unbooked)));
  return all.map(({ loan, payer, amount, paymentDate, status = 'Accepted' }, i) => ({
    _id: String(FIRST + i),
    kind: 'repayment',
    repaidLoan: loan,
    payer,
    receiver: '',
    outsider: { name: LENDER },
    recordedBy: payer,
    channel: 'gateway',
    isMoneyTaken: status !== 'Failed',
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
