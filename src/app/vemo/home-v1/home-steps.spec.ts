import { storage } from '@app/core/storage';
import { HOME_STEPS } from './home-steps';
import type { HomeV1Page } from './home-v1.page';

/** Everything that a kind of user makes the home do, in its order. */
function done(moment: keyof typeof HOME_STEPS, records: { token: () => string; isIndia: boolean }): string[] {
  const calls: string[] = [];
  const note = (name: string): unknown =>
    new Proxy(() => undefined, {
      get: (_, part: string) => note(`${name}${part}.`),
      apply: () => void calls.push(name.slice(0, -1)),
    });
  const shown = (part: string) => () => note(`${part}.`);
  const parts = { records, card: shown('card'), sellerLoans: shown('sellerLoans'), demands: shown('demands') };
  const home = new Proxy(parts, { get: (own, part: string) => (part in own ? own[part as keyof typeof own] : note(`${part}.`)) });
  for (const step of HOME_STEPS[moment]) step(home as unknown as HomeV1Page);
  return calls;
}
const exporter = { token: () => 'one', isIndia: true };
const guest = { token: () => '', isIndia: false };

it('asks first for what stands on top, and of a guest nothing about a business', () => {
  const all = done('start', exporter);
  expect(all.map(call => call.split('.').at(-1))).toEqual([
    'getPendingTasks',
    'contractTransactionHistory',
    'getMultiLOCLoanDetails',
    'load',
  ]);
  // Whoever has no business has none in their services either.
  expect(done('start', guest)).toEqual(['desk.getPendingTasks', 'desk.contractTransactionHistory']);
  expect(done('drawn', guest)).toEqual(['offers.homeCommerce']);
});

it('looks once only whether lenders insist on a bank statement, and with every return what still waits', () => {
  expect(done('entry', exporter)).toContain('checks.bankStatementMandatory');
  storage.setText('bankStatementMandatoryFlag', 'false');
  expect(done('entry', exporter)).not.toContain('checks.bankStatementMandatory');
  expect(done('back', exporter)).toEqual([
    ...['missed.again', 'desk.getPendingTasks', 'sellerLoans.list.renew'],
    ...['desk.contractTransactionHistory', 'desk.getMultiLOCLoanDetails'],
    ...['quiet.load', 'refreshRecords'],
  ]);
});
