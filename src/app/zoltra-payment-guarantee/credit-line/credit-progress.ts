import { fullDate } from '@app/core/dates';
import { amountText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { CreditLine } from '@app/records/credit';
import { agreementOf, isGranted, isSigned, mandateOf, type Paper, type PaperKind } from './signatures';

export interface ProgressStep {
  title: string;
  text?: string;
  look: 'done' | 'now' | 'next';
  /** The document that the user can sign in this step. */
  paper?: PaperKind;
}

export interface Progress {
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
  const hasCredit = isGranted(status);
  const step = (title: string, text: string | undefined, isDone: boolean, isNow: boolean): ProgressStep => ({
    title: translate(title),
    text,
    look: isDone ? 'done' : isNow ? 'now' : 'next',
  });
  const paper = (kind: PaperKind, title: string, text: string, { status: state, isExpired }: Paper): ProgressStep => {
    const isOpen = hasCredit && state !== 'INPROGRESS';
    const isDone = hasCredit && isSigned({ status: state, isExpired });
    const said = isDone || !hasCredit ? text : state === 'INPROGRESS' ? 'signature-arrives' : isExpired ? 'link-is-renewed' : text;
    return {
      ...step(title, translate(said), isDone, hasCredit),
      ...(isOpen && { paper: kind }),
    };
  };
  const lender =
    status === 'REJECTED'
      ? step('lender-said-no', translate('lender-said-no-text'), false, true)
      : hasCredit
        ? step('approved-by-lender', translate('up-to-amount', { amount: `INR ${amountText(line?.allowedLimit, 'INR')}` }), true, false)
        : step('lender-checks', since && translate('since-date', { date: fullDate(since) }), false, !!status && !!verifiedOn);
  return [
    step(verifiedOn ? 'business-verified' : 'we-verify-your-business', fullDate(verifiedOn), !!verifiedOn, !verifiedOn),
    status
      ? step('applied-for-credit', translate('documents-are-in'), true, false)
      : step('apply-for-credit-line', translate('takes-two-minutes'), false, !!verifiedOn),
    lender,
    paper('agreement', 'sign-loan-agreement', 'with-a-code', line ? agreementOf(line) : { isExpired: false }),
    paper('mandate', 'sign-direct-debit', 'debit-is-for-late', line ? mandateOf(line) : { isExpired: false }),
    step('use-credit-line', translate('choose-it-when-ordering'), false, false),
  ];
}
