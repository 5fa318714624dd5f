import { type Row, table, type World } from '../world';
import { creditLineOf, type CreditLineRow, creditLoan, isReady, isSigned } from './credit-lines';
import { accountOf } from './people';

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
/**
 * Why nothing is borrowed by a credit line yet. Loans, contracts and guaranteed orders ask here, and so does the mark that others read:
 * whoever signed for a line, or has used it for long, uses it only once their lender has read what it asks for.
 */
export function whyUnusable(world: World, line: CreditLineRow): string | undefined {
  if (line.transactionStatus !== 'APPROVED') return 'Your credit is not approved yet';
  if (!isReady(line)) return 'The agreement is not signed yet';
  const isOpen = papersOf(world, creditLoan(line)).some(({ isMandatory, status }) => isMandatory && status !== 'APPROVED');
  return isOpen ? 'Your lender needs documents first. You find them on the home' : undefined;
}
/** Whether its lender pays sellers when the business doesn't: for that its agreement and its mandate are signed, and not only its limit set. */
export const paysSellers = (world: World, line: CreditLineRow | undefined): line is CreditLineRow =>
  !!line && isSigned(line) && !whyUnusable(world, line);
export const isToDo = ({ status }: LenderPaperRow): boolean => status === 'PENDING' || status === 'REJECTED';

export function addAction(world: World, loan: number, action: LoanActionRow['action'], actionStatus: LoanActionRow['actionStatus']): void {
  loanActions(world).add({ _id: String(world.nextNumber('loan action', 4201)), loan, action, actionStatus });
}
