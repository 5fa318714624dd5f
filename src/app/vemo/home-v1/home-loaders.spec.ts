import { storage } from '@app/core/storage';
import { HOME_LOADERS } from './home-loaders';
import type { HomeV1Page } from './home-v1.page';

/** The calls that the home makes for a user at a given moment, in order. */
function callsAt(moment: keyof typeof HOME_LOADERS, records: { token: () => string; isIndia: boolean }): string[] {
  const calls: string[] = [];
  // Stands in for any part of the home: it has every method, and a call only notes the name, such as "tasks.getPendingTasks".
  const note = (name: string): unknown =>
    new Proxy(() => undefined, {
      get: (_, part: string) => note(`${name}${part}.`),
      apply: () => void calls.push(name.slice(0, -1)),
    });
  const shown = (part: string) => () => note(`${part}.`);
  const parts = { records, card: shown('card'), sellerLoans: shown('sellerLoans'), demands: shown('demands') };
  const home = new Proxy(parts, { get: (own, part: string) => (part in own ? own[part as keyof typeof own] : note(`${part}.`)) });
  for (const step of HOME_LOADERS[moment]) step(home as unknown as HomeV1Page);
  return calls;
}
const exporter = { token: () => 'one', isIndia: true };
const guest = { token: () => '', isIndia: false };

it('first loads what shows at the top, and no business data for a guest', () => {
  const all = callsAt('start', exporter);
  expect(all.map(call => call.split('.').at(-1))).toEqual([
    'getPendingTasks',
    'contractTransactionHistory',
    'getMultiLOCLoanDetails',
    'load',
  ]);
  // These two send no request for a guest, who has no business.
  expect(callsAt('start', guest)).toEqual(['tasks.getPendingTasks', 'tasks.contractTransactionHistory']);
  expect(callsAt('drawn', guest)).toEqual(['offers.homeCommerce']);
});

it('loads only once whether lenders require a bank statement, but on every return what is due', () => {
  expect(callsAt('entry', exporter)).toContain('checks.bankStatementMandatory');
  storage.setText('bankStatementMandatoryFlag', 'false');
  expect(callsAt('entry', exporter)).not.toContain('checks.bankStatementMandatory');
  expect(callsAt('back', exporter)).toEqual([
    'retries.retryAll',
    'tasks.getPendingTasks',
    'sellerLoans.list.reload',
    'tasks.contractTransactionHistory',
    'tasks.getMultiLOCLoanDetails',
    'suggestions.load',
    'refreshRecords',
  ]);
});
