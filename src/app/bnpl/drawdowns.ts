import { shortDay } from '@app/core/dates';
import { entriesOf } from '@app/core/entries';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';
import type { ChildLoan, ChildLoanProduct, LoanCollateral, LocLoan, MultiLocLoanDetails } from '@app/records/credit';
import type { Tone } from '@app/ui/status.component';
import { COLLATERAL_INFO_TYPE, LOAN_STATUS, LOAN_SUBTYPE, LOANS_APPROVAL_STATUS } from '@app/zg-loan/zg-loan-enum.service';

// A drawdown is a loan under a credit line: the lender pays a seller for the buyer, who repays the lender later. This file decides what the
// buyer reads about each one, and whether it can be repaid now.

const PRE_PAYMENT_ENABLED = 'PRE_PAYMENT_ENABLED';
const dueBnplStatus: readonly string[] = [
  LOAN_STATUS.BLOCKED,
  LOAN_STATUS.DOCUMENT_COLLECTED_AND_PENDING_VERIFICATION,
  LOAN_STATUS.DOCUMENT_VERIFIED_AND_PENDING_APPROVAL,
  LOAN_STATUS.SUBMITTED_AND_PENDING_APPROVAL,
  LOAN_STATUS.APPROVED,
  LOAN_STATUS.ACTIVE,
];
const paidStatus: readonly string[] = [
  LOAN_STATUS.CLOSED_RESCHEDULE_OUTSTANDING_AMOUNT,
  LOAN_STATUS.CLOSED_WRITTEN_OFF,
  LOAN_STATUS.CLOSED_OBLIGATIONS_MET,
];
/** Lenders may send a status that the app doesn't know yet. Such a loan counts as active, because the money is still owed. */
export const isActive = ({ loanStatus }: { loanStatus: string }): boolean =>
  loanStatus === LOAN_STATUS.ACTIVE || !(loanStatus in LOAN_STATUS);
export const isClosed = ({ loanStatus }: ChildLoan): boolean => paidStatus.includes(loanStatus) || loanStatus === LOAN_STATUS.NOT_UTILISED;

/** The loan is fully repaid, but the lender hasn't closed it yet. An unknown amount doesn't count as repaid. */
export const isRepaid = (loan: Pick<ChildLoan, 'loanStatus' | 'summary'>): boolean =>
  isActive(loan) && !!loan.summary?.expectedMaturityDate && numberOf(loan.summary.totalOutstanding) === 0;

/** A repayment was made, but isn't in the lender's books yet. */
export const isBeingBooked = ({ summary }: { summary?: { totalRepaymentPendingReconciliation?: number | string } }): boolean =>
  !!numberOf(summary?.totalRepaymentPendingReconciliation);

/** Whether a repayment is late. While one is being booked, the user can't repay more. */
export const isOverdue = (loan: Pick<ChildLoan, 'loanStatus' | 'summary'>): boolean =>
  isActive(loan) && !!loan.summary?.overDue && numberOf(loan.summary.totalOutstanding) !== 0 && !isBeingBooked(loan);

type StatusType = 'dueOn' | 'overDueOn' | 'loanDueOn' | 'inProgress' | 'beingBooked' | 'paidOn' | 'paid' | 'unused';
export const STATUS_TONE: Record<StatusType, Tone> = {
  dueOn: 'wait',
  loanDueOn: 'wait',
  overDueOn: 'bad',
  inProgress: 'info',
  beingBooked: 'info',
  paidOn: 'good',
  paid: 'good',
  unused: 'off',
};

/** A drawdown with its contract and what the buyer can do now. */
export interface Drawdown extends ChildLoan {
  collateralData?: LoanCollateral;
  sellerDetails?: { name: string };
  dueAmount: number;
  enablePrepayment: boolean;
  statusName: string;
  statusType: StatusType;
  /** A translation key. */
  buttonName: 'repay' | 'view-details';
}

/** A detail of the contract behind a drawdown, which the lender's records call its "collateral". */
export const findAdditionalInfo = (contract: LoanCollateral | undefined, type: string): string | undefined =>
  contract?.payload?.freeFlowEntityAdditionalInfoDTOList?.find(({ infoType }) => infoType === type)?.value;
/** `type`: 1 is the buyer, 2 the seller. */
export const getPartyFromCollateral = (contract: LoanCollateral | undefined, type: 1 | 2) =>
  contract?.payload?.freeFlowEntityPartyDTOList?.find(party => numberOf(party?.partyType) === type);

const isRejected = (contract: LoanCollateral | undefined): boolean =>
  !!contract?.payload?.approvals?.some(({ status }) => status === LOANS_APPROVAL_STATUS.REJECTED);

/** A loan to the seller. Its amount is the approved principal, and it needs no consent from the buyer. */
const isForSeller = (loan?: ChildLoan): boolean => loan?.loanSubType === LOAN_SUBTYPE.COUNTER_PARTY_TRADE_FINANCE;
export const loanAmountOf = (loan?: ChildLoan) => (isForSeller(loan) ? loan?.approvedPrincipal : loan?.netDisbursalAmount);
export const consentDayOf = (loan: ChildLoan | undefined, contract: LoanCollateral | undefined): string | undefined =>
  isForSeller(loan) ? undefined : findAdditionalInfo(contract, COLLATERAL_INFO_TYPE.FINAL_TRADE_ACCEPTED_AT)?.slice(0, 10);

/** The IDs of the credit lines whose drawdowns may be repaid early. A product without early repayment clears the lines found before it. */
export function prepaymentLines(products: readonly ChildLoanProduct[], lines: readonly LocLoan[]): Set<number> {
  let found = new Set<number>();
  for (const { loanSubType, loanProductAdditionalInfos, parentProductId } of products) {
    const canPrepay =
      loanSubType?.toUpperCase() === LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL &&
      loanProductAdditionalInfos?.some(({ refKey }) => refKey === PRE_PAYMENT_ENABLED);
    const line = lines.find(({ loanProductDetails }) => Number(loanProductDetails?.id) === Number(parentProductId));
    if (!canPrepay) found = new Set();
    else if (line) found.add(line.loan.id);
  }
  return found;
}

/** 0 also when the amount is unknown: the row then shows none. */
function dueAmountOf(loan: ChildLoan): number {
  const { loanStatus, loanSubType, proposedPrincipal, approvedPrincipal, summary } = loan;
  if (loanSubType === LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL && loanStatus === LOAN_STATUS.BLOCKED) return numberOf(proposedPrincipal) ?? 0;
  if (loanStatus === LOAN_STATUS.APPROVED || (isActive(loan) && !summary?.expectedMaturityDate))
    return numberOf(approvedPrincipal) || numberOf(proposedPrincipal) || 0;
  return numberOf(summary?.totalOutstanding) ?? 0;
}

type DrawdownStatus = Pick<Drawdown, 'statusName' | 'statusType' | 'buttonName'>;
function drawdownStatus(loan: ChildLoan, contract: LoanCollateral | undefined, canPrepay: boolean, now: number): DrawdownStatus {
  const { loanStatus, loanSubType, summary, closedOnDate } = loan;
  /** Empty without a date, because the text would be incomplete. */
  const textWithDay = (word: string, day?: string | number | null): string => (shortDay(day) ? `${translate(word)}: ${shortDay(day)}` : '');
  const repayIf = (isOpen: boolean) => (isOpen ? 'repay' : 'view-details');
  const isBnpl = loanSubType === LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL;
  const isRunning = isActive(loan);
  const owed = numberOf(summary?.totalOutstanding) ?? 0;

  if (isBnpl && loanStatus === LOAN_STATUS.BLOCKED) {
    const due = new Date(contract?.payload?.paymentDueDate ?? NaN).getTime();
    return { statusName: textWithDay('drawing-due-on', due), statusType: 'dueOn', buttonName: repayIf(canPrepay && now > due) };
  }
  if (isRepaid(loan)) return { statusName: translate('drawing-all-paid'), statusType: 'paid', buttonName: 'view-details' };
  if (isRunning && isBeingBooked(loan))
    return { statusName: translate('repayment-is-being-booked'), statusType: 'beingBooked', buttonName: repayIf(owed > 0) };
  const day = summary?.expectedMaturityDate;
  if (isRunning && summary?.overDue)
    return {
      statusName: day ? textWithDay('over-due-on', day) : translate('overdue'),
      statusType: 'overDueOn',
      buttonName: repayIf(owed > 0),
    };
  if (isRunning && day) {
    const statusName = textWithDay(canPrepay ? 'loan-due-on' : 'drawing-due-on', day);
    return { statusName, statusType: canPrepay ? 'loanDueOn' : 'dueOn', buttonName: repayIf(!!owed) };
  }
  if (isBnpl && dueBnplStatus.includes(loanStatus) && owed <= 0)
    return { statusName: translate('In Progress'), statusType: 'inProgress', buttonName: 'view-details' };
  // Money that was never paid out wasn't repaid either, so these states come before the closed ones.
  if (loanStatus === LOAN_STATUS.REJECTED || (loanStatus === LOAN_STATUS.NOT_UTILISED && isRejected(contract)))
    return { statusName: translate('loan-not-used'), statusType: 'unused', buttonName: 'view-details' };
  if (!isClosed(loan)) {
    const word = loanStatus === LOAN_STATUS.DRAFT ? 'waiting-for-your-consent' : 'In Progress';
    return { statusName: translate(word), statusType: 'inProgress', buttonName: 'view-details' };
  }
  return closedOnDate
    ? { statusName: textWithDay('drawing-paid-on', closedOnDate), statusType: 'paidOn', buttonName: 'view-details' }
    : { statusName: translate('paid'), statusType: 'paid', buttonName: 'view-details' };
}

/** A drawdown as its list row and its own page show it. `prepaymentLineIds`: the result of `prepaymentLines`. */
export function drawdownOf(
  loan: ChildLoan,
  contract: LoanCollateral | undefined,
  prepaymentLineIds: ReadonlySet<number>,
  now = Date.now(),
): Drawdown {
  const enablePrepayment = prepaymentLineIds.has(loan.parentId) || loan.additionalInfos?.[PRE_PAYMENT_ENABLED]?.toUpperCase() === 'TRUE';
  return {
    ...loan,
    collateralData: contract,
    sellerDetails: getPartyFromCollateral(contract, 2),
    dueAmount: dueAmountOf(loan),
    enablePrepayment,
    ...drawdownStatus(loan, contract, enablePrepayment, now),
  };
}

/** Splits drawdowns into open ones, overdue first, and settled ones: those without a date first, then the newest. */
export function sortDrawdowns(
  { childLoans, collateral }: Partial<MultiLocLoanDetails>,
  prepaymentLineIds: ReadonlySet<number>,
  now = Date.now(),
): { due: Drawdown[]; paid: Drawdown[] } {
  const contractOf = ({ id }: ChildLoan) =>
    collateral?.find(contract => findAdditionalInfo(contract, COLLATERAL_INFO_TYPE.BNPL_CHILD_LOAN_ID) === String(id));
  const all = entriesOf(childLoans).map(loan => drawdownOf(loan, contractOf(loan), prepaymentLineIds, now));

  const isLate = (drawdown: Drawdown) => isActive(drawdown) && !!drawdown.summary?.overDue;
  const isDue = (drawdown: Drawdown) => {
    const { loanStatus, loanSubType, summary, collateralData } = drawdown;
    if (isLate(drawdown)) return false;
    if (isActive(drawdown) && !!summary?.expectedMaturityDate) return true;
    const days = Number(findAdditionalInfo(collateralData, COLLATERAL_INFO_TYPE.DEPRICIATION_SUBVENTION_DAYS) ?? 0);
    return loanSubType === LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL && days > 0 && dueBnplStatus.includes(loanStatus);
  };
  const isPaid = (drawdown: Drawdown) =>
    paidStatus.includes(drawdown.loanStatus) || (drawdown.loanStatus === LOAN_STATUS.NOT_UTILISED && !isRejected(drawdown.collateralData));

  const paid = all.filter(isPaid);
  const newest = (day: 'submittedOnDate' | 'closedOnDate') => (a: Drawdown, b: Drawdown) => (b[day] ?? '').localeCompare(a[day] ?? '');
  return {
    due: [...all.filter(isLate), ...all.filter(isDue)],
    paid: [
      ...paid.filter(d => !d.closedOnDate).sort(newest('submittedOnDate')),
      ...paid.filter(d => !!d.closedOnDate).sort(newest('closedOnDate')),
    ],
  };
}
