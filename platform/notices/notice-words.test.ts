import { expect, it } from 'vitest';
import { requirements } from '../market/requirements';
import { dayText, fillSentence } from './notice-words';
import { notices } from './notices';

it.each([
  ['en', 'You owe INR 5 that a lender has paid to Selat Sdn. Bhd. Repay it by 9th Jan, 2027.'],
  ['ms', 'Anda berhutang INR 5 yang telah dibayar oleh pemberi pinjaman kepada Selat Sdn. Bhd. Bayar balik sebelum atau pada 9 Jan 2027.'],
])('fills in a sentence in the language %s', (language, text) => {
  const values = { amount: 'INR 5', name: 'Selat Sdn. Bhd.', day: dayText('2027-01-09') };
  expect(fillSentence('You owe {amount} that a lender has paid to {name}. Repay it by {day}.', values)[language]).toBe(text);
});

it('says only of buyers that they are looking for goods', () => {
  const announced = notices.filter(({ title }) => title['en'] === 'New requirement');
  const typeOf = (path: string) => requirements.need(path.split('/').at(-1)).type;
  expect([...new Set(announced.map(notice => typeOf(notice.notification_url)))]).toEqual(['Buy']);
});
