import { shortDay } from '@app/core/dates';
import { entriesOf } from '@app/core/entries';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';
import type { ChildLoan, ChildLoanProduct, LoanCollateral, LocLoan, MultiLocLoanDetails } from '@app/records/credit';
import type { Tone } from '@app/ui/status.component';
import { COLLATERAL_INFO_TYPE, LOAN_STATUS, LOAN_SUBTYPE, LOANS_APPROVAL_STATUS } from '@app/zg-loan/zg-loan-enum.service';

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
/** A lender may name a state that isn't known here yet. What is owed is owed all the same. */
export const isActive = ({ loanStatus }: { loanStatus: string }): boolean =>
  loanStatus === LOAN_STATUS.ACTIVE || !(loanStatus in LOAN_STATUS);
export const isClosed = ({ loanStatus }: ChildLoan): boolean => paidStatus.includes(loanStatus) || loanStatus === LOAN_STATUS.NOT_UTILISED;

/** Nothing is owed any more, and its lender has yet to close it. What isn't known isn't paid. */
export const isRepaid = (loan: Pick<ChildLoan, 'loanStatus' | 'summary'>): boolean =>
  isActive(loan) && !!loan.summary?.expectedMaturityDate && numberOf(loan.summary.totalOutstanding) === 0;

/** A payment has left, and the lender's books don't have it yet. */
export const isBeingBooked = ({ summary }: { summary?: { totalRepaymentPendingReconciliation?: number | string } }): boolean =>
  !!numberOf(summary?.totalRepaymentPendingReconciliation);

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

/** Money drawn from a line of credit, with its contract and what its borrower can do now. */
export interface Drawing extends ChildLoan {
  collateralData?: LoanCollateral;
  sellerDetails?: { name: string };
  dueAmount: number;
  enablePrepayment: boolean;
  statusName: string;
  statusType: StatusType;
  /** A key of the words. */
  buttonName: 'repay' | 'view-details';
}

export const findAdditionalInfo = (contract: LoanCollateral | undefined, type: string): string | undefined =>
  contract?.payload?.freeFlowEntityAdditionalInfoDTOList?.find(({ infoType }) => infoType === type)?.value;
/** 1 buys, 2 sells. */
export const getPartyFromCollateral = (contract: LoanCollateral | undefined, type: 1 | 2) =>
  contract?.payload?.freeFlowEntityPartyDTOList?.find(party => numberOf(party?.partyType) === type);

const isRejected = (contract: LoanCollateral | undefined): boolean =>
  !!contract?.payload?.approvals?.some(({ status }) => status === LOANS_APPROVAL_STATUS.REJECTED);

/** A loan to the seller's side is counted as it was approved, and no consent of the buyer belongs to it. */
const isForSeller = (loan?: ChildLoan): boolean => loan?.loanSubType === LOAN_SUBTYPE.COUNTER_PARTY_TRADE_FINANCE;
export const loanAmountOf = (loan?: ChildLoan) => (isForSeller(loan) ? loan?.approvedPrincipal : loan?.netDisbursalAmount);
export const consentDayOf = (loan: ChildLoan | undefined, contract: LoanCollateral | undefined): string | undefined =>
  isForSeller(loan) ? undefined : findAdditionalInfo(contract, COLLATERAL_INFO_TYPE.FINAL_TRADE_ACCEPTED_AT)?.slice(0, 10);

/** The lines of credit whose drawings may be repaid early. A product of another kind takes back what those before it said. */
export function prepaymentLines(products: readonly ChildLoanProduct[], lines: readonly LocLoan[]): Set<number> {
  let marked = new Set<number>();
  for (const { loanSubType, loanProductAdditionalInfos, parentProductId } of products) {
    const isEarly =
      loanSubType?.toUpperCase() === LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL &&
      loanProductAdditionalInfos?.some(({ refKey }) => refKey === PRE_PAYMENT_ENABLED);
    const line = lines.find(({ loanProductDetails }) => Number(loanProductDetails?.id) === Number(parentProductId));
    if (!isEarly) marked = new Set();
    else if (line) marked.add(line.loan.id);
  }
  return marked;
}

/** 0 also where it isn't known: then the row names no amount. */
function dueAmountOf(loan: ChildLoan): number {
  const { loanStatus, loanSubType, proposedPrincipal, approvedPrincipal, summary } = loan;
  if (loanSubType === LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL && loanStatus === LOAN_STATUS.BLOCKED) return numberOf(proposedPrincipal) ?? 0;
  if (loanStatus === LOAN_STATUS.APPROVED || (isActive(loan) && !summary?.expectedMaturityDate))
    return numberOf(approvedPrincipal) || numberOf(proposedPrincipal) || 0;
  return numberOf(summary?.totalOutstanding) ?? 0;
}

type Standing = Pick<Drawing, 'statusName' | 'statusType' | 'buttonName'>;
function standingOf(loan: ChildLoan, contract: LoanCollateral | undefined, isEarly: boolean, now: number): Standing {
  const { loanStatus, loanSubType, summary, closedOnDate } = loan;
  /** Without its day it says nothing. */
  const say = (word: string, day?: string | number | null): string => (shortDay(day) ? `${translate(word)}: ${shortDay(day)}` : '');
  const repayIf = (isOpen: boolean) => (isOpen ? 'repay' : 'view-details');
  const isBnpl = loanSubType === LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL;
  const isRunning = isActive(loan);
  const owed = numberOf(summary?.totalOutstanding) ?? 0;

  if (isBnpl && loanStatus === LOAN_STATUS.BLOCKED) {
    const due = new Date(contract?.payload?.paymentDueDate ?? NaN).getTime();
    return { statusName: say('drawing-due-on', due), statusType: 'dueOn', buttonName: repayIf(isEarly && now > due) };
  }
  if (isRepaid(loan)) return { statusName: translate('drawing-all-paid'), statusType: 'paid', buttonName: 'view-details' };
  if (isRunning && isBeingBooked(loan))
    return { statusName: translate('repayment-is-being-booked'), statusType: 'beingBooked', buttonName: repayIf(owed > 0) };
  const day = summary?.expectedMaturityDate;
  if (isRunning && summary?.overDue)
    return { statusName: day ? say('over-due-on', day) : translate('overdue'), statusType: 'overDueOn', buttonName: repayIf(owed > 0) };
  if (isRunning && day) {
    const statusName = say(isEarly ? 'loan-due-on' : 'drawing-due-on', day);
    return { statusName, statusType: isEarly ? 'loanDueOn' : 'dueOn', buttonName: repayIf(!!owed) };
  }
  if (isBnpl && dueBnplStatus.includes(loanStatus) && owed <= 0)
    return { statusName: translate('In Progress'), statusType: 'inProgress', buttonName: 'view-details' };
  // What was never drawn, or isn't yet, wasn't paid back either.
  if (loanStatus === LOAN_STATUS.REJECTED || (loanStatus === LOAN_STATUS.NOT_UTILISED && isRejected(contract)))
    return { statusName: translate('loan-not-used'), statusType: 'unused', buttonName: 'view-details' };
  if (!isClosed(loan)) {
    const word = loanStatus === LOAN_STATUS.DRAFT ? 'waiting-for-your-consent' : 'In Progress';
    return { statusName: translate(word), statusType: 'inProgress', buttonName: 'view-details' };
  }
  return closedOnDate
    ? { statusName: say('drawing-paid-on', closedOnDate), statusType: 'paidOn', buttonName: 'view-details' }
    : { statusName: translate('paid'), statusType: 'paid', buttonName: 'view-details' };
}

/** One drawing, as its row and its own page show it. */
export function drawingOf(loan: ChildLoan, contract: LoanCollateral | undefined, early: ReadonlySet<number>, now = Date.now()): Drawing {
  const enablePrepayment = early.has(loan.parentId) || loan.additionalInfos?.[PRE_PAYMENT_ENABLED]?.toUpperCase() === 'TRUE';
  return {
    ...loan,
    collateralData: contract,
    sellerDetails: getPartyFromCollateral(contract, 2),
    dueAmount: dueAmountOf(loan),
    enablePrepayment,
    ...standingOf(loan, contract, enablePrepayment, now),
  };
}

/** What is still to be paid back, late ones first, and what is settled: without a day first, then the newest. */
export function sortDrawings(
  { childLoans, collateral }: Partial<MultiLocLoanDetails>,
  early: ReadonlySet<number>,
  now = Date.now(),
): { due: Drawing[]; paid: Drawing[] } {
  const contractOf = ({ id }: ChildLoan) =>
    collateral?.find(contract => findAdditionalInfo(contract, COLLATERAL_INFO_TYPE.BNPL_CHILD_LOAN_ID) === String(id));
  const all = entriesOf(childLoans).map(loan => drawingOf(loan, contractOf(loan), early, now));

  const isLate = (drawing: Drawing) => isActive(drawing) && !!drawing.summary?.overDue;
  const isDue = (drawing: Drawing) => {
    const { loanStatus, loanSubType, summary, collateralData } = drawing;
    if (isLate(drawing)) return false;
    if (isActive(drawing) && !!summary?.expectedMaturityDate) return true;
    const days = Number(findAdditionalInfo(collateralData, COLLATERAL_INFO_TYPE.DEPRICIATION_SUBVENTION_DAYS) ?? 0);
    return loanSubType === LOAN_SUBTYPE.PAYMENT_ASSURANCE_BNPL && days > 0 && dueBnplStatus.includes(loanStatus);
  };
  const isPaid = (drawing: Drawing) =>
    paidStatus.includes(drawing.loanStatus) || (drawing.loanStatus === LOAN_STATUS.NOT_UTILISED && !isRejected(drawing.collateralData));

  const paid = all.filter(isPaid);
  const newest = (day: 'submittedOnDate' | 'closedOnDate') => (a: Drawing, b: Drawing) => (b[day] ?? '').localeCompare(a[day] ?? '');
  return {
    due: [...all.filter(isLate), ...all.filter(isDue)],
    paid: [
      ...paid.filter(d => !d.closedOnDate).sort(newest('submittedOnDate')),
      ...paid.filter(d => !!d.closedOnDate).sort(newest('closedOnDate')),
    ],
  };
}
