import { refuse, type Row, table } from './world';

/** The only two one-time codes that this platform sends. */
export const SIX_DIGITS = '407218';
export const FOUR_DIGITS = '4072';
/** The import-export code that the register knows: a new business in India can sign up with it. */
export const KNOWN_IEC = '0588001122';
/** A PAN that the register doesn't know, to see what the app then shows. */
export const UNKNOWN_PAN = 'ZZZZZ9999Z';
export const WRONG_CODE = 'This code is not right. Please check it';

/** What a one-time code confirms. */
export type Purpose = 'sign-in' | `${'phone' | 'identity' | 'order' | 'money' | 'consent'}: ${string}`;

const codes = table<Row & { digits: string }>('code', 20);
const idFor = (purpose: Purpose, recipient: string): string => `${purpose} > ${recipient.replace(/\s/g, '').toLowerCase()}`;

/** A phone number as a recipient, with its country code, since the same number exists in other countries. */
export const fullPhoneNumber = (extension: unknown, number: unknown): string =>
  `+${`${String(extension ?? '')}${String(number)}`.replace(/\D/g, '')}`;

/** Sends a one-time code, which is valid once, for this purpose and recipient only. */
export function sendCode(purpose: Purpose, recipient: string, digits = FOUR_DIGITS): void {
  codes.add({ _id: idFor(purpose, recipient), digits });
}

/** Uses up the code that was sent, or refuses a wrong one. A code that arrives as a number has lost its leading zeros. */
export function verifyCode(purpose: Purpose, recipient: string, typed: unknown): void {
  const sent = codes.get(idFor(purpose, recipient)) ?? refuse(WRONG_CODE);
  if (typed !== (typeof typed === 'number' ? Number(sent.digits) : sent.digits)) refuse(WRONG_CODE);
  codes.remove(sent._id);
}
