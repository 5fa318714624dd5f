import { terms } from './text';

const text = terms('Terms and conditions', [
  '<b>Who we are.</b> Zoltra Global is run by Tovalo. It brings businesses together; the contracts are between them.',
  '<b>Your account.</b> You act for a registered business and keep your codes to yourself.',
  '<b>What you post.</b> Goods, prices and documents must be true, and the goods must be allowed in both countries.',
  '<b>Payments.</b> Money in the wallet belongs to your business and is held at a partner bank.',
  '<b>Credit.</b> A lender decides on it. What it costs stands in the agreement that you sign.',
  '<b>Other people’s data.</b> Contacts that you open here are for trading with them, not for advertising lists.',
  '<b>When something goes wrong.</b> Open a dispute within the time that the order names. We help both sides to settle it.',
  '<b>Ending it.</b> You can close your account at any time. Open orders and debts stay.',
]);

/** The agreement that a new business accepts. */
export const TERMS = { title: text.title, description: text.text };
