import { fullDate } from '@app/core/dates';
import { amountText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { CreditLine } from '@app/records/credit';
import { agreementOf, isGranted, isSigned, mandateOf, type Paper, type PaperKind } from './signatures';

export interface RoadStop {
  title: string;
  text?: string;
  look: 'done' | 'now' | 'next';
  /** What the user can do here themselves. */
  paper?: PaperKind;
}

export interface Progress {
  /** When the business was verified. */
  verifiedOn?: string;
  status?: string;
  /** Since when the lender looks at the application. */
  since?: string;
  line?: CreditLine;
}

/** The stops between a business and its credit line: the same ones however far it has come. */
export function roadOf({ verifiedOn, status: given, since, line }: Progress): RoadStop[] {
  const status = given?.toUpperCase();
  const hasCredit = isGranted(status);
  const stop = (title: string, text: string | undefined, isDone: boolean, isNow: boolean): RoadStop => ({
    title: translate(title),
    text,
    look: isDone ? 'done' : isNow ? 'now' : 'next',
  });
  const paper = (kind: PaperKind, title: string, text: string, { status: state, isExpired }: Paper): RoadStop => {
    const isOpen = hasCredit && state !== 'INPROGRESS';
    const isDone = hasCredit && isSigned({ status: state, isExpired });
    const said = isDone || !hasCredit ? text : state === 'INPROGRESS' ? 'signature-arrives' : isExpired ? 'link-is-renewed' : text;
    return {
      ...stop(title, translate(said), isDone, hasCredit),
      ...(isOpen && { paper: kind }),
    };
  };
  const lender =
    status === 'REJECTED'
      ? stop('lender-said-no', translate('lender-said-no-text'), false, true)
      : hasCredit
        ? stop('approved-by-lender', translate('up-to-amount', { amount: `INR ${amountText(line?.allowedLimit, 'INR')}` }), true, false)
        : stop('lender-checks', since && translate('since-date', { date: fullDate(since) }), false, !!status && !!verifiedOn);
  return [
    stop(verifiedOn ? 'business-verified' : 'we-verify-your-business', fullDate(verifiedOn), !!verifiedOn, !verifiedOn),
    status
      ? stop('applied-for-credit', translate('documents-are-in'), true, false)
      : stop('apply-for-credit-line', translate('takes-two-minutes'), false, !!verifiedOn),
    lender,
    paper('agreement', 'sign-loan-agreement', 'with-a-code', line ? agreementOf(line) : { isExpired: false }),
    paper('mandate', 'sign-direct-debit', 'debit-is-for-late', line ? mandateOf(line) : { isExpired: false }),
    stop('use-credit-line', translate('choose-it-when-ordering'), false, false),
  ];
}
