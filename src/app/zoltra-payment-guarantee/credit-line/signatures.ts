import { entriesOf } from '@app/core/entries';
import { numberOf } from '@app/core/numbers';
import type { CreditLine, CreditLineLoan, FinancialProducts, LoanInfos, LocLoan, Mandate } from '@app/records/credit';

/** A document that is signed on a partner's page. */
export interface Paper {
  /** "INPROGRESS" once the user has signed, until the lender knows it. */
  status?: string;
  /** The link to the partner's page has expired. */
  isExpired: boolean;
  /** The date until which the link is valid. */
  until?: string;
}

/** The entry for this loan in one of the line's lists, which hold one value for each loan. */
const refIdOf = (list: readonly { loanId: number; refId: string }[] | null | undefined, loan?: CreditLineLoan): string | undefined =>
  list?.find(entry => String(entry.loanId) === String(loan?.id))?.refId;
const isPast = (date: string | undefined, now: number): boolean => !!date && now > new Date(date).getTime();
const isRegistered = (status?: string): boolean => status === 'REGISTER_SUCCESS' || status === 'DEST_REGISTER_SUCCESS';

/** The loan that the documents belong to: the newest approved one, or else the newest that wasn't rejected. */
export function loanOf({ loans }: CreditLine): CreditLineLoan | undefined {
  const newest = (fits: (status: string) => boolean) =>
    (loans ?? [])
      .filter(({ status }) => fits(status?.toUpperCase() ?? ''))
      .reduce<CreditLineLoan | undefined>((a, b) => (a && Number(a.id) > Number(b.id) ? a : b), undefined);
  return newest(status => status === 'APPROVED') ?? newest(status => status !== 'REJECTED');
}

export function agreementOf(line: CreditLine, now = Date.now()): Paper {
  const loan = loanOf(line);
  const status = refIdOf(line.loanAgreementStatus, loan)?.toUpperCase();
  const isJustSigned = status === 'REQUESTED' && refIdOf(line.loanAgreementRedirectionStatus, loan)?.toLowerCase() === 'success';
  const until = refIdOf(line.loanAgreementExpiryDateOn, loan);
  return { status: isJustSigned ? 'INPROGRESS' : status, isExpired: isPast(until, now), until };
}
/** The partner's IDs for the loan agreement. */
export const agreementIds = (line: CreditLine) => ({
  document: refIdOf(line.loanAgreementDocumentId, loanOf(line)),
  transaction: refIdOf(line.loanAgreementTransactionId, loanOf(line)),
});

/** The mandate that counts for a lender: the registered one with the highest amount, or one in process if its amount is higher. */
export function pickMandate(mandates: readonly Mandate[], lender: number): Mandate | undefined {
  const own = mandates.filter(mandate => String(mandate.lenderId) === String(lender) && mandate.active);
  const amountOf = (mandate?: Mandate): number => numberOf(mandate?.amount) ?? 0;
  const greatest = (fits: (mandate: Mandate, status: string) => boolean) =>
    own
      .filter(mandate => fits(mandate, mandate.mandateStatus?.toUpperCase() ?? ''))
      .reduce<Mandate | undefined>((a, b) => (a && amountOf(a) > amountOf(b) ? a : b), undefined);
  const running = greatest(({ mandateType }, status) => mandateType?.toUpperCase() !== 'PHYSICAL' && status !== 'REGISTER_SUCCESS');
  const registered = greatest((_, status) => isRegistered(status));
  return amountOf(running) > amountOf(registered) ? running : registered;
}

export function mandateOf(line: CreditLine, now = Date.now()): Paper & { mandate?: Mandate } {
  const lender = loanOf(line)?.lender?.id;
  const mandate = lender === undefined ? undefined : pickMandate(line.mandates ?? [], lender);
  let status = mandate?.mandateStatus?.toUpperCase();
  if (['PARTIAL', 'FAILED', 'REGISTER_FAILED'].includes(status ?? '')) {
    const returned = mandate?.mandateRedirectionStatus?.toLowerCase();
    if (returned === 'success') status = 'INPROGRESS';
    if (returned === 'failure') status = 'FAILED';
  }
  return { mandate, status, isExpired: isPast(mandate?.expiryDate, now), until: mandate?.expiryDate };
}

export const isSigned = ({ status }: Paper): boolean => status === 'COMPLETED' || isRegistered(status);

/** Whether the lender has approved the credit line. */
export const isGranted = (status: string | null | undefined): boolean =>
  ['APPROVED', 'VERIFICATION_COMPLETE'].includes(status?.toUpperCase() ?? '');

/** A credit line with a limit and a signed direct debit counts as approved: a new application may make one in use "PENDING" again. */
export function approveLineInUse(products: FinancialProducts): void {
  for (const entry of entriesOf(products?.data)) {
    const line = entry.transcationDetail?.pgData;
    if (line?.pgStatus?.toUpperCase() === 'PENDING' && numberOf(line.allowedLimit) && isSigned(mandateOf(line)))
      entry.transactionStatus = line.pgStatus = 'APPROVED';
  }
}

/**
 * Whether there are documents to sign. A lender may send them while it still checks the application. A signed direct debit alone is from an
 * earlier one.
 */
export function hasPapers(line: CreditLine): boolean {
  const mandate = mandateOf(line);
  const isSent = !!agreementOf(line).status || (!!mandate.status && !isSigned(mandate));
  return isGranted(line.pgStatus) || (line.pgStatus?.toUpperCase() === 'PENDING' && isSent);
}

export type PaperKind = 'agreement' | 'mandate';
/** The unsigned documents of a credit line. */
export function unsignedOf(line: CreditLine | null | undefined): PaperKind[] {
  if (!line || !hasPapers(line)) return [];
  const papers = { agreement: agreementOf(line), mandate: mandateOf(line) };
  return (['agreement', 'mandate'] as const).filter(kind => !isSigned(papers[kind]));
}
/**
 * Whether the credit line is active: approved, with both documents signed. The agreement may still be missing if the limit reaches
 * `leastPayment`, which not every service sets.
 */
export const isLineActive = (line: CreditLine | null | undefined, leastPayment?: unknown): boolean =>
  isGranted(line?.pgStatus) &&
  unsignedOf(line).every(paper => paper === 'agreement' && numberOf(line?.allowedLimit)! >= numberOf(leastPayment)!);

/** The same check for a credit line from the repayment services. Borrowers who consent by a click don't sign an agreement. */
export function isLineSigned({ loan, mandate }: LocLoan): boolean {
  const is = (info: keyof LoanInfos, status: string) => loan.additionalInfos?.[info]?.toUpperCase() === status;
  return !!mandate?.eligible && (is('CLICK_WRAP_AGREEMENT_CONSENT', 'PENDING') || is('LOAN_AGREEMENT_STATUS', 'COMPLETED'));
}
