import { numberOf } from '@app/core/numbers';
import type { CreditLine, CreditLineLoan, LoanInfos, LocLoan, Mandate } from '@app/records/credit';

/** A paper that is signed on a partner's page. */
export interface Paper {
  status?: string;
  /** The link to the page works no more. */
  isExpired: boolean;
  /** Until when it works. */
  until?: string;
}

const ofLoan = (list: readonly { loanId: number; refId: string }[] | null | undefined, loan?: CreditLineLoan): string | undefined =>
  list?.find(entry => String(entry.loanId) === String(loan?.id))?.refId;
const isPast = (date: string | undefined, now: number): boolean => !!date && now > new Date(date).getTime();
const isRegistered = (status?: string): boolean => status === 'REGISTER_SUCCESS' || status === 'DEST_REGISTER_SUCCESS';

/** The loan that the papers are about: the newest that was approved, else the newest that wasn't refused. */
export function loanOf({ loans }: CreditLine): CreditLineLoan | undefined {
  const newest = (fits: (status: string) => boolean) =>
    (loans ?? [])
      .filter(({ status }) => fits(status?.toUpperCase() ?? ''))
      .reduce<CreditLineLoan | undefined>((a, b) => (a && Number(a.id) > Number(b.id) ? a : b), undefined);
  return newest(status => status === 'APPROVED') ?? newest(status => status !== 'REJECTED');
}

export function agreementOf(line: CreditLine, now = Date.now()): Paper {
  const loan = loanOf(line);
  const status = ofLoan(line.loanAgreementStatus, loan)?.toUpperCase();
  const isSent = status === 'REQUESTED' && ofLoan(line.loanAgreementRedirectionStatus, loan)?.toLowerCase() === 'success';
  const until = ofLoan(line.loanAgreementExpiryDateOn, loan);
  return { status: isSent ? 'INPROGRESS' : status, isExpired: isPast(until, now), until };
}
/** Under which names the partner knows the agreement. */
export const agreementIds = (line: CreditLine) => ({
  document: ofLoan(line.loanAgreementDocumentId, loanOf(line)),
  transaction: ofLoan(line.loanAgreementTransactionId, loanOf(line)),
});

/** Of several mandates for a lender the greatest counts; one in process only if it is for more than what is registered. */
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

/** The lender has said yes. */
export const isGranted = (status: string | null | undefined): boolean =>
  ['APPROVED', 'VERIFICATION_COMPLETE'].includes(status?.toUpperCase() ?? '');

export type PaperKind = 'agreement' | 'mandate';
/** What of a granted line is still to be signed. Every page that speaks of signatures, or of using the line, asks here. */
export function unsignedOf(line: CreditLine | null | undefined): PaperKind[] {
  if (!line || !isGranted(line.pgStatus)) return [];
  const papers = { agreement: agreementOf(line), mandate: mandateOf(line) };
  return (['agreement', 'mandate'] as const).filter(kind => !isSigned(papers[kind]));
}
/**
 * Whether the line can be used: granted, with both papers signed. Without the agreement the loans show all the same, if the limit
 * reaches the smallest payment.
 */
export const isActive = (line: CreditLine | null | undefined, leastPayment = Infinity): boolean =>
  isGranted(line?.pgStatus) && unsignedOf(line).every(paper => paper === 'agreement' && numberOf(line?.allowedLimit)! >= leastPayment);

/** The same of a line as the services for repayments know it. Who is to consent by a click signs no agreement. */
export function isLineSigned({ loan, mandate }: LocLoan): boolean {
  const is = (info: keyof LoanInfos, status: string) => loan.additionalInfos?.[info]?.toUpperCase() === status;
  return !!mandate?.eligible && (is('CLICK_WRAP_AGREEMENT_CONSENT', 'PENDING') || is('LOAN_AGREEMENT_STATUS', 'COMPLETED'));
}
