import { inWordsOf } from '../partner-pages/partner-words';
import { terms } from './text';

const POINTS = [
  ['Who we are.', 'Zoltra Global is run by Tovalo. It brings businesses together; the contracts are between them.'],
  ['Your account.', 'You act for a registered business and keep your codes to yourself.'],
  ['What you post.', 'Goods, prices and documents must be true, and the goods must be allowed in both countries.'],
  ['Payments.', 'Money in the wallet belongs to your business and is held at a partner bank.'],
  ['Credit.', 'A lender decides on it. What it costs stands in the agreement that you sign.'],
  ['Other people’s data.', 'Contacts that you open here are for trading with them, not for advertising lists.'],
  ['When something goes wrong.', 'Open a dispute within the time that the order names. We help both sides to settle it.'],
  ['Ending it.', 'You can close your account at any time. Open orders and debts stay.'],
];

/** The agreement that a new business accepts, in its own language. */
export function agreement(language = 'en'): { title: string; description: string } {
  const say = (text: string) => inWordsOf(language, text);
  const { title, text } = terms(
    say('Terms and conditions'),
    POINTS.map(([about, point]) => `<b>${say(about)}</b> ${say(point)}`),
  );
  return { title, description: text };
}
