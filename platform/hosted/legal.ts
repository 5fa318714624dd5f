import { MONTHLY_LATE_CHARGE } from '../credit/lender';
import type { PartnerText, Translator } from '../partner-pages/partner-words';
import { terms } from './text';

const POINTS: [about: PartnerText, point: PartnerText][] = [
  ['Who we are.', 'Zoltra Global is run by Tovalo. It brings businesses together; the contracts are between them.'],
  ['Your account.', 'You act for a registered business and keep your codes to yourself.'],
  ['What you post.', 'Goods, prices and documents must be true, and the goods must be allowed in both countries.'],
  ['Payments.', 'Money in the wallet belongs to your business and is held at a partner bank.'],
  ['Credit.', 'A lender decides on it. What it costs stands in the agreement that you sign.'],
  ['Other people’s data.', 'Contacts that you open here are for trading with them, not for advertising lists.'],
  ['When something goes wrong.', 'Open a dispute within the time that the order names. We help both sides to settle it.'],
  ['Ending it.', 'You can close your account at any time. Open orders and debts stay.'],
];

/** The agreement that a new business accepts. */
export function agreement(t: Translator): { title: string; description: string } {
  const { title, text } = terms(
    t('Terms and conditions'),
    POINTS.map(([about, point]) => `<b>${t(about)}</b> ${t(point)}`),
  );
  return { title, description: text };
}

/** How the consent to a guaranteed order is filed. */
export const ORDER_CONSENT = { docname: 'Order consent', doctype: 'consent', docversion: '4' };
/** What a buyer agrees to when a lender guarantees an order. */
export const orderConsent = (t: Translator): string =>
  t(
    'We have read this order. Until it is paid, its amount lowers what we can borrow. We agree that the lender pays the seller if we have not paid by the due date, and that we then owe the amount to the lender, in rupees, to be repaid within 30 days. What we repay late costs {rate}% a month.',
    { rate: MONTHLY_LATE_CHARGE },
  );
