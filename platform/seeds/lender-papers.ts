import { type Row, table, type World } from '../world';
import { creditLineOf, type CreditLineRow, creditLoan, isReady, isSigned } from './credit-lines';
import { drawings, outstandingOf } from './drawings';
import { isPast } from './lender';
import { accountOf, users } from './people';
import { profileOf } from './profiles';
import { dueDateOf, owedOf, tradeLoans } from './trade-loans';

/** A paper that the lender of a credit line wants to see again. */
interface LenderPaperRow extends Row {
  loan: number;
  name: 'BANK_STATEMENT' | 'USER_IMAGE' | 'UDYAM_AADHAAR' | 'CPV_BUSINESS' | 'VIDEO_KYC';
  status: 'PENDING' | 'SUBMITTED' | 'APPROVED' | 'REJECTED';
  isMandatory: boolean;
  file?: string;
}

export const lenderPapers = table<LenderPaperRow>('lender-paper', 76, world => {
  const line = creditLineOf(world, accountOf(world, 'docs').organizations[0])!;
  return (['USER_IMAGE', 'BANK_STATEMENT'] as const).map((name, i) => ({
    _id: String(4001 + i),
    loan: creditLoan(line),
    name,
    status: 'PENDING',
    isMandatory: true,
  }));
});

interface LoanActionRow extends Row {
  loan: number;
  action: 'DOC_UPLOAD' | 'DOC_VERIFICATION';
  actionStatus: 'PENDING' | 'DONE';
}

/** Whose turn it is: the borrower's to hand something in, or the lender's to read it. The newest of each kind counts. */
export const loanActions = table<LoanActionRow>('loan-action', 77, world =>
  [
    ...new Set(
      lenderPapers(world)
        .all()
        .map(p => p.loan),
    ),
  ].map((loan, i) => ({
    _id: String(4101 + i),
    loan,
    action: 'DOC_UPLOAD' as const,
    actionStatus: 'PENDING' as const,
  })),
);

export const papersOf = (world: World, loan: number): LenderPaperRow[] => lenderPapers(world).filter(p => p.loan === loan);
/** So many milliseconds after its day nobody has just forgotten to repay. */
const PATIENCE = 90 * 864e5;
/** Whether one person signs for both businesses: whoever gets the codes of both, whatever their addresses. */
export function isSameSigner(world: World, ...both: [string, string]): boolean {
  const [one, other] = both.map(id => users(world).get(profileOf(world, id).kycRequestedBy));
  return !!one && !!other && (one === other || (!!one.proven_phone && one.proven_phone === other.proven_phone));
}
/** Whoever doesn't repay is lent no more, be it for another business of theirs, and no seller relies on it. */
function isLongLate(world: World, { organization: own }: CreditLineRow): boolean {
  const isLong = (due = '') => isPast(world, due && new Date(Date.parse(due) + PATIENCE).toISOString());
  const late = [
    ...tradeLoans(world).filter(loan => isLong(dueDateOf(loan)) && owedOf(world, loan) > 0),
    ...drawings(world).filter(drawing => isLong(drawing.due) && outstandingOf(world, drawing) > 0),
  ];
  return late.some(({ organization }) => organization === own || isSameSigner(world, organization, own));
}
/**
 * Why nothing is borrowed by a credit line yet. Loans, contracts and guaranteed orders ask here, and so does the mark that others read:
 * whoever signed for a line, or has used it for long, uses it only once their lender has read what it asks for.
 */
export function whyUnusable(world: World, line: CreditLineRow): string | undefined {
  if (line.transactionStatus !== 'APPROVED') return 'Your credit is not approved yet';
  if (!isReady(line)) return 'The agreement is not signed yet';
  const isOpen = papersOf(world, creditLoan(line)).some(({ isMandatory, status }) => isMandatory && status !== 'APPROVED');
  if (isOpen) return 'Your lender needs documents first. You find them on the home';
  return isLongLate(world, line) ? 'Please repay first what has been due for more than 90 days' : undefined;
}
/** Whether its lender pays sellers when the business doesn't: for that its agreement and its mandate are signed, and not only its limit set. */
export const paysSellers = (world: World, line: CreditLineRow | undefined): line is CreditLineRow =>
  !!line && isSigned(line) && !whyUnusable(world, line);
export const isToDo = ({ status }: LenderPaperRow): boolean => status === 'PENDING' || status === 'REJECTED';

export function addAction(world: World, loan: number, action: LoanActionRow['action'], actionStatus: LoanActionRow['actionStatus']): void {
  loanActions(world).add({ _id: String(world.nextNumber('loan action', 4201)), loan, action, actionStatus });
}
