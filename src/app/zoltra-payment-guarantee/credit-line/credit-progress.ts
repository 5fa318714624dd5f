import { fullDate } from '@app/core/dates';
import { amountText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { CreditLine } from '@app/records/credit';
import { agreementOf, hasPapers, isGranted, isSigned, mandateOf, type Paper, type PaperKind } from './signatures';

export interface ProgressStep {
  title: string;
  text?: string;
  look: 'done' | 'now' | 'next';
  /** The document that the user can sign in this step. */
  paper?: PaperKind;
}

interface Progress {
  /** The date when the business was verified. */
  verifiedOn?: string;
  status?: string;
  /** The date since when the lender has been reviewing the application. */
  since?: string;
  line?: CreditLine;
}

/** The steps to a credit line with their progress. Every business has the same ones. */
export function progressSteps({ verifiedOn, status: given, since, line }: Progress): ProgressStep[] {
  const status = given?.toUpperCase();
  const signable = status && line && hasPapers(line) ? line : undefined;
  const step = (look: ProgressStep['look'], title: string, text?: string): ProgressStep => ({ title: translate(title), text, look });

  const lenderStep = (): ProgressStep => {
    if (status === 'REJECTED') return step('now', 'lender-said-no', translate('lender-said-no-text'));
    if (isGranted(status)) {
      const amount = `INR ${amountText(line?.allowedLimit, 'INR')}`;
      return step('done', 'approved-by-lender', translate('up-to-amount', { amount }));
    }
    const isChecking = !!status && !!verifiedOn;
    return step(isChecking ? 'now' : 'next', 'lender-checks', since && translate('since-date', { date: fullDate(since) }));
  };
  const signingStep = (kind: PaperKind, title: string, text: string, paper?: Paper): ProgressStep => {
    if (!paper) return step('next', title, translate(text));
    if (paper.status === 'INPROGRESS') return step('now', title, translate('signature-arrives'));
    if (isSigned(paper)) return { ...step('done', title, translate(text)), paper: kind };
    return { ...step('now', title, translate(paper.isExpired ? 'link-is-renewed' : text)), paper: kind };
  };
  return [
    verifiedOn ? step('done', 'business-verified', fullDate(verifiedOn)) : step('now', 'we-verify-your-business'),
    status
      ? step('done', 'applied-for-credit')
      : step(verifiedOn ? 'now' : 'next', 'apply-for-credit-line', translate('takes-two-minutes')),
    lenderStep(),
    signingStep('agreement', 'sign-loan-agreement', 'with-a-code', signable && agreementOf(signable)),
    signingStep('mandate', 'sign-direct-debit', 'debit-is-for-late', signable && mandateOf(signable)),
    step('next', 'use-credit-line', translate('choose-it-when-ordering')),
  ];
}
