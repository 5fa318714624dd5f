import { refuse, type Row, table } from './world';

/** Every code that is sent here is one of these two. */
export const SIX_DIGITS = '407218';
export const FOUR_DIGITS = '4072';
/** The import and export code that the register knows: a new business in India can be opened with it. */
export const KNOWN_IEC = '0588001122';
export const WRONG_CODE = 'This code is not right. Please check it';

/** What a code is good for. */
export type Purpose = 'sign-in' | `${'phone' | 'identity' | 'order' | 'money' | 'consent'}: ${string}`;

const codes = table<Row & { digits: string }>('code', 20);
const idFor = (purpose: Purpose, recipient: string): string => `${purpose} > ${recipient.replace(/\s/g, '').toLowerCase()}`;

/** A phone as a recipient: the same number belongs to somebody else in another country. */
export const phoneIn = (extension: unknown, number: unknown): string =>
  `+${`${String(extension ?? '')}${String(number)}`.replace(/\D/g, '')}`;

/** Sends a code: it counts once, for this purpose and this recipient only. */
export function sendCode(purpose: Purpose, recipient: string, digits = FOUR_DIGITS): void {
  codes.add({ _id: idFor(purpose, recipient), digits });
}

/** Uses up the code that was sent, or refuses what was typed. A code that arrives as a number has lost its leading zeros. */
export function takeCode(purpose: Purpose, recipient: string, typed: unknown): void {
  const sent = codes.get(idFor(purpose, recipient)) ?? refuse(WRONG_CODE);
  if (typed !== (typeof typed === 'number' ? Number(sent.digits) : sent.digits)) refuse(WRONG_CODE);
  codes.remove(sent._id);
}
