import { type Row, table, world } from '../world';

/** A document that the lender of a credit line wants to see again. */
interface LenderPaperRow extends Row {
  loan: number;
  name: 'BANK_STATEMENT' | 'USER_IMAGE' | 'UDYAM_AADHAAR' | 'CPV_BUSINESS' | 'VIDEO_KYC';
  status: 'PENDING' | 'SUBMITTED' | 'APPROVED' | 'REJECTED';
  isMandatory: boolean;
  file?: string;
}

export const lenderPapers = table<LenderPaperRow>('lender-paper', 76);

interface LoanActionRow extends Row {
  loan: number;
  action: 'DOC_UPLOAD' | 'DOC_VERIFICATION';
  actionStatus: 'PENDING' | 'DONE';
}

/** Whose turn it is: the borrower's to upload documents, or the lender's to review them. The newest action of each kind counts. */
export const loanActions = table<LoanActionRow>('loan-action', 77);

export const lenderPapersOf = (loan: number): LenderPaperRow[] => lenderPapers.filter(p => p.loan === loan);
export const isToDo = ({ status }: LenderPaperRow): boolean => status === 'PENDING' || status === 'REJECTED';

/** Whether the latest documents were sent to the lender. */
export const isWithLender = (loan: number): boolean =>
  loanActions.filter(a => a.loan === loan && a.action === 'DOC_UPLOAD').at(-1)?.actionStatus === 'DONE';

export function addAction(loan: number, action: LoanActionRow['action'], actionStatus: LoanActionRow['actionStatus']): void {
  loanActions.add({ _id: String(world.nextNumber('loan action', 4201)), loan, action, actionStatus });
}
