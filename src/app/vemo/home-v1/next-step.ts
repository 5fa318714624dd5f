import { type Sum, sumText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { OrderDocumentRecord } from '@app/records/orders';
import type { RouteKey } from '@app/services/routing-navigation.modal';
import { pageToDecide, taskOfDocument, actionLabel } from '@app/tpa/consent-tasks';

/** What waits for the business. Undefined values have not loaded yet. */
export interface PendingItems {
  isGuest: boolean;
  tasks?: number;
  /** The repayment of a loan is overdue. */
  late?: boolean;
  /** Loan contracts to accept. In each, a lender pays the seller now. */
  contracts?: number;
  /** The lender waits for a signature, for documents or for consent to a new limit. */
  papers?: boolean;
  /** A trade is blocked until the business takes the next step. */
  urgentTrades?: boolean;
  /** There is recent news about a trade. */
  news?: boolean;
  /** A check, such as the KYC, is missing. */
  check?: boolean;
  /** Another business waits for a reply, but nothing has been agreed yet. */
  openTrades?: boolean;
}
/** The most urgent first. */
const DUE_STEPS = ['late', 'tasks', 'contracts', 'papers', 'urgentTrades', 'news', 'check', 'openTrades'] as const;
export type StepKind = 'login' | (typeof DUE_STEPS)[number];

/**
 * The steps that are due, the most urgent first: what is overdue, then what others wait for, then what only helps the business itself. The
 * list ends where data is still loading, since that may turn out to be more urgent than the rest.
 */
export function nextSteps({ isGuest, ...waiting }: PendingItems): { steps: StepKind[]; isFinal: boolean } {
  if (isGuest) return { steps: ['login'], isFinal: true };
  const steps: StepKind[] = [];
  for (const step of DUE_STEPS) {
    if (waiting[step] === undefined) return { steps, isFinal: false };
    // Below a late repayment the tasks always have their row, so that a new one shows without moving anything.
    if (waiting[step] || (step === 'tasks' && waiting.late)) steps.push(step);
  }
  return { steps, isFinal: true };
}

/** A step as the page shows it. */
export interface NextStep {
  title: string;
  text: string;
  button: string;
  isLate?: boolean;
  /** The page of the trade or task, if the text is about a single one. */
  path?: string;
  isTasks?: boolean;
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
function taskSummary(document: OrderDocumentRecord): string {
  const { amount, currency, number, whom } = taskOfDocument(document);
  const what = sumText({ amount, currency }) || number;
  return [`${translate(actionLabel(document))}: ${what}`, whom].filter(Boolean).join('. ');
}
const TASK_TITLES = ['no-tasks', 'one-task-needs-your-answer'];
/** If there is only one task, the text describes it. */
export const tasksStep = (count: number, go: Go, only?: OrderDocumentRecord): NextStep => ({
  title: translate(TASK_TITLES[count] ?? 'tasks-need-your-answer', { count }),
  text: only ? taskSummary(only) : translate('tasks-text'),
  button: translate('open-tasks'),
  path: only && pageToDecide(only),
  isTasks: true,
  open: () => go('PendingTasksPage'),
});
export const lateStep = (sum: Sum, go: Go): NextStep => ({
  title: translate('repayment-is-late', { amount: sumText(sum) }),
  text: translate('repayment-is-late-text'),
  isLate: true,
  button: translate('see-repayments'),
  open: () => go('ZgLoanDashboardPage'),
});
/** For when requests have failed, so that something may wait without showing. */
export const loadFailedStep = (retry: () => void): NextStep => ({
  title: translate('what-waits-unknown'),
  text: translate('what-waits-unknown-text'),
  button: translate('try-again'),
  open: retry,
});
