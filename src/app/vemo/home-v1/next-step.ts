/** What the home knows of all that waits. */
export interface Waiting {
  isGuest: boolean;
  tasks: number;
  contracts: number;
  /** The lender asks for papers. */
  papers: boolean;
  /** A proof is missing. */
  check: boolean;
}
export type Step = 'login' | 'tasks' | 'contracts' | 'papers' | 'check';

/** What there is to do, the most urgent first: what others wait for comes before what is good for the business itself. */
export function nextSteps({ isGuest, tasks, contracts, papers, check }: Waiting): Step[] {
  if (isGuest) return ['login'];
  const steps: [Step, unknown][] = [
    ['tasks', tasks],
    ['contracts', contracts],
    ['papers', papers],
    ['check', check],
  ];
  return steps.filter(([, isDue]) => isDue).map(([step]) => step);
}
