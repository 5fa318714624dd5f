/*
 * Checks that each notice text changes when it is put into Hindi or Malay, and that the first
 * credit entry of four sample accounts links to the expected page.
 */
import { expect, it } from 'vitest';
import { routingURL } from '@app/services/routing-navigation.modal';
import { viewMoney } from '../credit/credit-lines.view';
import { accountOf } from '../people/people';
import { inLanguage } from './notice-words';
import { notices } from './notices';

it('every notification speaks each language of the app', () => {
  const texts = notices.all().flatMap(n => [n.title, n.description]);
  expect(texts.length).toBeGreaterThan(300);
  // A text that comes back unchanged counts as untranslated, so a failure lists what still lacks
  // its words.
  for (const language of ['hi', 'ms']) expect([...new Set(texts)].filter(text => inLanguage(text, language) === text)).toEqual([]);
  // The name holds words of the sentence itself, which have to stay as they are while the rest is
  // translated.
  const name = 'Sharavi has accepted Mills';
  expect(inLanguage(`${name} has accepted a payment for ZG-5001.`, 'ms')).toBe(`${name} telah menerima bayaran untuk ZG-5001.`);
});

it.each([
  ['pg-sign', routingURL.PgLandingPage],
  ['pg-unsent', routingURL.PgLandingPage],
  ['divya', routingURL.ZgLoanDashboardPage],
  ['meena', routingURL.ZgLoanDashboardPage],
])('the credit of %s leads to what is to be done next', (account, path) => {
  const [credit] = viewMoney(accountOf(account).organizations[0]).data;
  expect(credit.tittle_url).toBe(`/${path}`);
});
