import { dayOf, keptDay, lenderDay, lenderTime } from '@app/core/days';
import { toCoins } from '@app/core/money';
import type { ChildLoan, ContractHistory, LoanAccount, LoanCollateral, MultiLocLoanDetails } from '@app/records/credit';
import type { SellerLoanOrder } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { nameOf, organizations } from '../businesses/organizations';
import { mainAccount } from '../money/bank-accounts';
import { beingBooked, dueOf, hasArrived, isBeingPaid, payments, totalOf } from '../money/payments';
import { walletOf } from '../money/wallets';
import { type OrderRow, orders } from '../orders/orders';
import { type Row, table, world } from '../world';
import { creditLineOf, creditLoan, GUARANTEE_PRODUCT } from './credit-lines';
import { isPast } from './lender';
import { dueDateOf, lateCharge, owedOf, tradeLoans } from './trade-loans';

export interface Contract {
  id: string;
  seller: string;
  buyer: 'PENDING' | 'APPROVED' | 'REJECTED';
  /** Days for which the seller bears the interest, as they have agreed to. */
  days: number;
  goods: string;
  acceptedAt?: string;
  /** The order was paid or closed before it was used: nobody has rejected it. */
  isOver?: boolean;
  /** Statements of the costs that were written for it. Consent names the one that was read. */
  statements: string[];
}

/** Money that a business has drawn, or may draw, from its line of credit to pay one seller. The id is the loan's number. */
export interface DrawingRow extends Row {
  organization: string;
  /** The guaranteed order that it pays. */
  order?: string;
  loanStatus: string;
  principal: number;
  /** How much of it the lender takes in one payment. */
  mostAtOnce: number;
  /** Noon, so that it is the same day wherever it is read. */
  due: string;
  paidOutOn?: string;
  closedOn?: string;
  submittedOn: string;
  contract: Contract;
}

/** Where a buyer sees when to pay the lender back. */
export const repaymentPage = ({ _id }: DrawingRow): string => `${routingURL.LoanRepaymentDetailPage}/${_id}`;

export const drawings = table<DrawingRow>('drawing', 94);

/** All loans that were ever offered for an order: a rejected one may be followed by what the guarantee has to pay. */
export const drawingsFor = (order: OrderRow): DrawingRow[] => drawings.filter(d => d.order === order._id);

/** Whoever lets a lender pay has at least so long to pay it back. */
export const repaymentSoonest = (): string => keptDay(lenderDay(world.now() + 30 * 864e5));

/** What a lender would pay of an order, as a contract on which its buyer has yet to decide. */
export function addDrawing(order: OrderRow, principal: number): DrawingRow {
  const no = world.nextNumber('drawing', 9201);
  const soonest = repaymentSoonest();
  const due = order.paymentDueDate && order.paymentDueDate > soonest ? keptDay(dayOf(order.paymentDueDate)) : soonest;
  return drawings.add({
    _id: String(no),
    organization: order.buyer,
    order: order._id,
    loanStatus: 'DRAFT',
    principal,
    // A whole container is paid back at once.
    mostAtOnce: 5_000_000,
    due,
    submittedOn: world.isoNow(),
    contract: { id: `CT-${no}`, seller: order.seller, buyer: 'PENDING', days: 0, goods: order.goods, statements: [] },
  });
}

const repaidOf = ({ _id }: DrawingRow) => payments.filter(p => p.loan === _id && hasArrived(p));

export const penaltyOf = (drawing: DrawingRow): number =>
  drawing.paidOutOn ? lateCharge(drawing.principal, drawing.due, repaidOf(drawing), 'INR') : 0;

/** What a buyer still owes the lender, late charges included. Nothing, before the lender has paid. */
export function outstandingOf(drawing: DrawingRow): number {
  const cost = drawing.principal + penaltyOf(drawing);
  return drawing.paidOutOn ? Math.max(0, toCoins(cost - totalOf(repaidOf(drawing)), 'INR')) : 0;
}

/** What is left of the loan itself: all of it, before the lender has paid. */
export const principalLeft = (drawing: DrawingRow): number => Math.max(0, toCoins(drawing.principal - totalOf(repaidOf(drawing)), 'INR'));

const dayAtLender = (time: string | undefined): string | null => (time ? lenderDay(time) : null);
export const isLate = (drawing: DrawingRow): boolean => outstandingOf(drawing) > 0 && isPast(drawing.due);

export interface LenderAccount {
  accountNumber: string;
  bankCode: string;
  bankName: string;
  isWallet: boolean;
}
/** Where a lender pays a seller: on the account that they have named, else into their wallet, which holds rupees. */
export function lenderPays(seller: string, currency = 'INR'): LenderAccount | undefined {
  const named = mainAccount(seller);
  const account = named ?? (currency === 'INR' ? walletOf(seller) : undefined);
  return account && { accountNumber: account.accountNumber, bankCode: account.bankCode, bankName: account.bankName, isWallet: !named };
}
function sellerAccount(seller: string): LoanAccount {
  const { accountNumber, bankCode, bankName } = lenderPays(seller) ?? {};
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

/** The buyer is paying the order themselves, so nobody knows yet what is left for the lender. */
export const waitsForPayment = ({ order: id, contract }: DrawingRow): boolean => {
  const order = orders.get(id);
  return !!order && contract.buyer === 'PENDING' && isBeingPaid(order);
};

export function viewDrawing(d: DrawingRow): ChildLoan {
  const line = creditLineOf(d.organization);
  return {
    id: Number(d._id),
    parentId: line ? creditLoan(line) : 0,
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
      totalOutstanding: outstandingOf(d),
      totalRepaymentPendingReconciliation: beingBooked(d),
    },
    additionalInfos: {
      PRE_PAYMENT_ENABLED: 'TRUE',
      OWN_PAYMENT_UNDER_WAY: waitsForPayment(d) ? 'TRUE' : undefined,
      OFFER_ENDED: d.contract.isOver ? 'TRUE' : undefined,
    },
  };
}

/** The contract behind a drawing. */
export function viewCollateral({ _id, organization, principal, due, contract }: DrawingRow): LoanCollateral {
  const name = (id: string) => nameOf(id);
  return {
    payload: {
      externalReferenceId: contract.id,
      totalAmount: principal,
      paymentDueDate: Date.parse(due),
      approvals: [
        { role: 'SELLER', status: 'APPROVED' },
        { role: 'BUYER', status: contract.buyer },
      ],
      freeFlowEntityPartyDTOList: [
        { partyType: 1, name: name(organization) },
        { partyType: 2, name: name(contract.seller) },
      ],
      freeFlowEntityAdditionalInfoDTOList: [
        { infoType: 'bnpl_child_loan_id', value: _id },
        { infoType: 'depriciation_subvention_days', value: String(contract.days) },
        ...(contract.acceptedAt ? [{ infoType: 'final_trade_accepted_at', value: lenderTime(contract.acceptedAt) }] : []),
      ],
    },
  };
}

/** The drawings of a business with the contracts behind them, as both the loan history and the repayment list read them. */
export function viewDrawings(organization: string): Pick<ContractHistory, 'loans' | 'collateral'> {
  const rows = drawings.filter(d => d.organization === organization);
  return { loans: rows.map(d => viewDrawing(d)), collateral: rows.map(d => viewCollateral(d)) };
}

/** Loans for a trade, as the same history lists them beside the contracts. */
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
        overDue: owedOf(l) > 0 && isPast(dueDateOf(l)),
        totalOutstanding: owedOf(l),
        totalRepaymentPendingReconciliation: beingBooked(l),
      },
    }));

/** What the seller gets, or has got, in the currency that was agreed. Only the buyer's loan is in rupees. */
export function paidToSeller({ _id, order: id, principal }: DrawingRow): { amount: number; currency: string } {
  const order = orders.get(id);
  if (!order) return { amount: principal, currency: 'INR' };
  // Once a lender has paid it, nothing of it is due there.
  const sent = payments.find(p => p.drawing === _id && p.status !== 'Failed');
  return { amount: sent?.amount ?? dueOf(order), currency: order.currencyCode };
}

/** Loans that will pay a seller, as that seller sees them. */
export const viewSellerLoans = (seller: string) =>
  drawings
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

/** Lines of credit from which a business pays sellers; a line that still lacks papers can't be used. */
export function viewLines(organization: string): MultiLocLoanDetails {
  const line = creditLineOf(organization);
  const { loans, collateral } = viewDrawings(organization);
  if (!line?.agreement || line.transactionStatus !== 'APPROVED')
    return { locLoans: [], childLoans: [], collateral: [], limits: { limits: [] } };
  const id = creditLoan(line);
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

/** Nothing is repaid on the day on which the lender has paid. */
export const isPaidOutToday = ({ paidOutOn }: Pick<DrawingRow, 'paidOutOn'>): boolean =>
  !!paidOutOn && lenderDay(paidOutOn) === lenderDay(world.now());
