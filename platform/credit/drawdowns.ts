import { storedDay, toStoredDay, lenderDay, lenderTime } from '@app/core/days';
import { roundAmount } from '@app/core/money';
import type { ChildLoan, ContractHistory, LoanAccount, LoanCollateral, MultiLocLoanDetails } from '@app/records/credit';
import type { SellerLoanOrder } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { nameOf, organizations } from '../businesses/organizations';
import { mainAccount } from '../money/bank-accounts';
import { unbookedRepaymentAmount, unpaidAmountOf, hasArrived, isBeingPaid, payments, totalOf } from '../money/payments';
import { walletOf } from '../money/wallets';
import { type OrderRow, orders } from '../orders/orders';
import { type Row, table, world } from '../world';
import { creditLineOf, creditLoanId, GUARANTEE_PRODUCT } from './credit-lines';
import { isPast } from './lender';
import { dueDateOf, lateCharge, loanDebt, tradeLoans } from './trade-loans';

export interface Contract {
  id: string;
  /** The id of the business that the lender pays. */
  seller: string;
  buyerDecision: 'PENDING' | 'APPROVED' | 'REJECTED';
  /** The number of days for which the seller has agreed to bear the interest. */
  days: number;
  goods: string;
  acceptedAt?: string;
  /** The order was paid or closed before the loan was used, so the buyer hasn't rejected it. */
  isOver?: boolean;
  /** The ids of the key fact statements written for this contract. The buyer's consent names the one they read. */
  statements: string[];
}

/** Money that a business has drawn, or may draw, from its line of credit to pay one seller. The id is the loan's number. */
export interface DrawdownRow extends Row {
  organization: string;
  /** The guaranteed order that it pays. */
  order?: string;
  loanStatus: string;
  principal: number;
  /** The most that the lender accepts in one repayment. */
  maxRepayment: number;
  /** At noon UTC, so that it is the same day almost everywhere. */
  due: string;
  paidOutOn?: string;
  closedOn?: string;
  submittedOn: string;
  contract: Contract;
}

/** The page where a buyer sees when to repay the lender. */
export const repaymentPage = ({ _id }: DrawdownRow): string => `${routingURL.LoanRepaymentDetailPage}/${_id}`;

export const drawdowns = table<DrawdownRow>('drawdown', 94);

/** All loans that were ever offered for an order. A rejected one may be followed by one from the guarantee. */
export const drawdownsFor = (order: OrderRow): DrawdownRow[] => drawdowns.filter(d => d.order === order._id);

/** The earliest due day of a loan that starts now: buyers have at least 30 days to repay. */
export const earliestDueDay = (): string => toStoredDay(lenderDay(world.now() + 30 * 864e5));

/** Adds a lender's offer to pay an order, as a contract that the buyer still has to accept or reject. */
export function addDrawdown(order: OrderRow, principal: number): DrawdownRow {
  const no = world.nextNumber('drawdown', 9201);
  const soonest = earliestDueDay();
  const due = order.paymentDueDate && order.paymentDueDate > soonest ? toStoredDay(storedDay(order.paymentDueDate)) : soonest;
  return drawdowns.add({
    _id: String(no),
    organization: order.buyer,
    order: order._id,
    loanStatus: 'DRAFT',
    principal,
    // Enough to repay a whole container at once.
    maxRepayment: 5_000_000,
    due,
    submittedOn: world.isoNow(),
    contract: { id: `CT-${no}`, seller: order.seller, buyerDecision: 'PENDING', days: 0, goods: order.goods, statements: [] },
  });
}

const repaymentsOf = ({ _id }: DrawdownRow) => payments.filter(p => p.repaidLoan === _id && hasArrived(p));

export const penaltyOf = (drawdown: DrawdownRow): number =>
  drawdown.paidOutOn ? lateCharge(drawdown.principal, drawdown.due, repaymentsOf(drawdown), 'INR') : 0;

/** What a buyer still owes the lender, late charges included; 0 until the lender has paid. */
export function drawdownDebt(drawdown: DrawdownRow): number {
  const cost = drawdown.principal + penaltyOf(drawdown);
  return drawdown.paidOutOn ? Math.max(0, roundAmount(cost - totalOf(repaymentsOf(drawdown)), 'INR')) : 0;
}

/** The part of the principal that isn't repaid; all of it until the lender has paid. */
export const drawdownPrincipalLeft = (drawdown: DrawdownRow): number =>
  Math.max(0, roundAmount(drawdown.principal - totalOf(repaymentsOf(drawdown)), 'INR'));

const dayAtLender = (time: string | undefined): string | null => (time ? lenderDay(time) : null);
export const isLate = (drawdown: DrawdownRow): boolean => drawdownDebt(drawdown) > 0 && isPast(drawdown.due);

export interface PayoutAccount {
  accountNumber: string;
  bankCode: string;
  bankName: string;
  isWallet: boolean;
}
/** The account to which a lender pays a seller: their main bank account, otherwise their wallet, which only holds rupees. */
export function payoutAccount(seller: string, currency = 'INR'): PayoutAccount | undefined {
  const named = mainAccount(seller);
  const account = named ?? (currency === 'INR' ? walletOf(seller) : undefined);
  return account && { accountNumber: account.accountNumber, bankCode: account.bankCode, bankName: account.bankName, isWallet: !named };
}
function sellerAccount(seller: string): LoanAccount {
  const { accountNumber, bankCode, bankName } = payoutAccount(seller) ?? {};
  return {
    accountNumber,
    bankCode,
    bankName,
    accountHolderName: nameOf(seller),
    accountType: 'CURRENT',
    accountDataType: 'BANK',
    status: 'VERIFIED',
  };
}

/** Whether the buyer is paying the order themselves, so that the lender's share isn't known yet. */
export const waitsForPayment = ({ order: id, contract }: DrawdownRow): boolean => {
  const order = orders.get(id);
  return !!order && contract.buyerDecision === 'PENDING' && isBeingPaid(order);
};

export function viewDrawdown(d: DrawdownRow): ChildLoan {
  const line = creditLineOf(d.organization);
  return {
    id: Number(d._id),
    parentId: line ? creditLoanId(line) : 0,
    loanSubType: 'PAYMENT_ASSURANCE_BNPL',
    loanStatus: d.loanStatus,
    createdDate: lenderTime(d.submittedOn),
    submittedOnDate: dayAtLender(d.submittedOn)!,
    disbursedOnDate: dayAtLender(d.paidOutOn),
    closedOnDate: dayAtLender(d.closedOn),
    proposedPrincipal: d.principal,
    approvedPrincipal: d.principal,
    netDisbursalAmount: d.principal,
    loanDisbursementAccount: sellerAccount(d.contract.seller),
    summary: {
      overDue: isLate(d),
      expectedMaturityDate: dayAtLender(d.due)!,
      totalOutstanding: drawdownDebt(d),
      totalRepaymentPendingReconciliation: unbookedRepaymentAmount(d),
    },
    additionalInfos: {
      PRE_PAYMENT_ENABLED: 'TRUE',
      OWN_PAYMENT_UNDER_WAY: waitsForPayment(d) ? 'TRUE' : undefined,
      OFFER_ENDED: d.contract.isOver ? 'TRUE' : undefined,
    },
  };
}

/** The contract behind a drawdown. */
export function viewCollateral({ _id, organization, principal, due, contract }: DrawdownRow): LoanCollateral {
  return {
    payload: {
      externalReferenceId: contract.id,
      totalAmount: principal,
      paymentDueDate: Date.parse(due),
      approvals: [
        { role: 'SELLER', status: 'APPROVED' },
        { role: 'BUYER', status: contract.buyerDecision },
      ],
      freeFlowEntityPartyDTOList: [
        { partyType: 1, name: nameOf(organization) },
        { partyType: 2, name: nameOf(contract.seller) },
      ],
      freeFlowEntityAdditionalInfoDTOList: [
        { infoType: 'bnpl_child_loan_id', value: _id },
        { infoType: 'depriciation_subvention_days', value: String(contract.days) },
        ...(contract.acceptedAt ? [{ infoType: 'final_trade_accepted_at', value: lenderTime(contract.acceptedAt) }] : []),
      ],
    },
  };
}

/** The drawdowns of a business, the first due first, with the contracts behind them. */
export function viewDrawdowns(organization: string): Pick<ContractHistory, 'loans' | 'collateral'> {
  const rows = drawdowns.filter(d => d.organization === organization).sort((a, b) => a.due.localeCompare(b.due));
  return { loans: rows.map(d => viewDrawdown(d)), collateral: rows.map(d => viewCollateral(d)) };
}

/** Trade loans in the format of the loan history, which lists them beside the contracts. */
export const viewTradeLoans = (organization: string) =>
  tradeLoans
    .filter(l => l.organization === organization)
    .map((l): ChildLoan => ({
      id: Number(l._id),
      parentId: 0,
      loanSubType: 'TRADE_FINANCE',
      loanStatus: l.loanStatus,
      createdDate: lenderTime(l.requestedDate),
      proposedPrincipal: l.amount,
      approvedPrincipal: l.amount,
      netDisbursalAmount: l.amount,
      currencyDetail: { currency_code: l.currencyCode },
      summary: {
        overDue: loanDebt(l) > 0 && isPast(dueDateOf(l)),
        totalOutstanding: loanDebt(l),
        totalRepaymentPendingReconciliation: unbookedRepaymentAmount(l),
      },
    }));

/** What the seller gets, or has got, in the order's currency. */
export function paidToSeller({ _id, order: id, principal }: DrawdownRow): { amount: number; currency: string } {
  const order = orders.get(id);
  if (!order) return { amount: principal, currency: 'INR' };
  // Once a lender has paid, nothing is due on the order, so the amount comes from the payment.
  const sent = payments.find(p => p.fundingLoan === _id && p.status !== 'Failed');
  return { amount: sent?.amount ?? unpaidAmountOf(order), currency: order.currencyCode };
}

/** Loans from which a seller may still be paid, as that seller sees them. */
export const viewSellerLoans = (seller: string) =>
  drawdowns
    .filter(d => d.contract.seller === seller && ['DRAFT', 'SUBMITTED_AND_PENDING_APPROVAL', 'BLOCKED'].includes(d.loanStatus))
    .map((d): SellerLoanOrder => {
      const { amount, currency } = paidToSeller(d);
      return {
        id: Number(d._id),
        roomId: `!loan-${d._id}:local`,
        buyerName: organizations.get(d.organization)?.organization_name,
        loanStatus: d.loanStatus,
        amount,
        currencyCode: currency,
      };
    });

/** The lines of credit from which a business pays sellers; none without an agreement and an approval. */
export function viewLines(organization: string): MultiLocLoanDetails {
  const line = creditLineOf(organization);
  const { loans, collateral } = viewDrawdowns(organization);
  if (!line?.agreement || line.transactionStatus !== 'APPROVED')
    return { locLoans: [], childLoans: [], collateral: [], limits: { limits: [] } };
  const id = creditLoanId(line);
  return {
    locLoans: [
      {
        loan: { id, additionalInfos: { LOAN_AGREEMENT_STATUS: line.agreement.status } },
        loanProductDetails: { id: GUARANTEE_PRODUCT, lenderId: line.lender },
        childLoans: loans,
        mandate: { eligible: line.mandate?.status === 'REGISTER_SUCCESS' },
      },
    ],
    childLoans: loans,
    collateral,
    limits: {
      limits: [{ identifier: String(id), limitAtSubTypeLevel: [{ loanSubType: 'PAYMENT_ASSURANCE_BNPL', maxDrawingPowerPercentage: 80 }] }],
    },
  };
}

/** Whether the lender paid today. A loan can't be repaid on that day. */
export const isPaidOutToday = ({ paidOutOn }: Pick<DrawdownRow, 'paidOutOn'>): boolean =>
  !!paidOutOn && lenderDay(paidOutOn) === lenderDay(world.now());
