import { type Sum, sumText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { OrderDocumentRecord } from '@app/records/orders';
import type { RouteKey } from '@app/services/routing-navigation.modal';
import { pageToDecide, taskOfDocument, verbOf } from '@app/tpa/consent-on';

/** What the home knows of all that waits; undefined is what it doesn't know yet. */
export interface Waiting {
  isGuest: boolean;
  tasks?: number;
  /** Of what lenders have paid something should have been repaid. */
  late?: boolean;
  contracts?: number;
  /** The lender asks for papers. */
  papers?: boolean;
  /** A trade stands still until the business does its next step. */
  turns?: boolean;
  /** Somebody has just answered or asked in a trade. */
  news?: boolean;
  /** A proof is missing. */
  check?: boolean;
  /** Others have asked something, about which nothing is agreed yet. */
  asked?: boolean;
}
export type Step = 'login' | 'tasks' | 'late' | 'contracts' | 'papers' | 'turns' | 'news' | 'check' | 'asked';

/**
 * What there is to do, the most urgent first: what is late, then what others wait for, then what is good for the business itself.
 * Nothing comes before something more urgent could turn up.
 */
export function nextSteps({ isGuest, ...waiting }: Waiting): { steps: Step[]; isWhole: boolean } {
  if (isGuest) return { steps: ['login'], isWhole: true };
  const all = (['late', 'tasks', 'contracts', 'papers', 'turns', 'news', 'check', 'asked'] as const).map(
    step => [step, waiting[step]] as const,
  );
  const open = all.findIndex(([, isDue]) => isDue === undefined);
  const known = open < 0 ? all : all.slice(0, open);
  return { steps: known.filter(([, isDue]) => isDue).map(([step]) => step), isWhole: open < 0 };
}

/** Something to do, in words. */
export interface NextStep {
  title: string;
  text: string;
  button: string;
  /** It should have been done by now. */
  isLate?: boolean;
  /** The page of the very thing, where the text speaks of one. */
  path?: string;
  open(): unknown;
}
type Go = (page: RouteKey) => void;

export const loginStep = (go: Go): NextStep => ({
  title: translate('log-in-to-trade'),
  text: translate('log-in-to-trade-text'),
  button: translate('log-in'),
  open: () => go('LoginPage'),
});
/** "Read and accept: USD 1,720.00. You sell to Qasr Al Barakah" */
function inShort(document: OrderDocumentRecord): string {
  const { amount, currency, number, whom } = taskOfDocument(document);
  const what = sumText({ amount, currency }) || number;
  return [`${translate(verbOf(document))}: ${what}`, whom].filter(Boolean).join('. ');
}
/** A single one is named. */
export const tasksStep = (count: number, go: Go, only?: OrderDocumentRecord): NextStep => ({
  title: translate(count === 1 ? 'one-task-needs-your-answer' : 'tasks-need-your-answer', { count }),
  text: only ? inShort(only) : translate('tasks-text'),
  button: translate('open-tasks'),
  path: only && pageToDecide(only),
  open: () => go('PendingTasksPage'),
});
export const lateStep = (sum: Sum, go: Go): NextStep => ({
  title: translate('repayment-is-late', { amount: sumText(sum) }),
  text: translate('repayment-is-late-text'),
  isLate: true,
  button: translate('see-repayments'),
  open: () => go('ZgLoanDashboardPage'),
});
/** Something may wait all the same. */
export const unsureStep = (lookAgain: () => void): NextStep => ({
  title: translate('what-waits-unknown'),
  text: translate('what-waits-unknown-text'),
  button: translate('try-again'),
  open: lookAgain,
});
