import { Refusal, type Row, table, type World } from './world';

/** Every code that is sent here reads like this: with six digits, and with four. */
export const SIX_DIGITS = '407218';
export const FOUR_DIGITS = '4072';
/** The one business that the register of importers and exporters knows, for whoever opens a new one in India. */
export const KNOWN_IEC = '0588001122';
export const WRONG_CODE = 'This code is not right. Please check it';

export const TRIED_TOO_OFTEN = 'That was wrong too often. Please ask for a new code';
const TRIES = 5;
/**
 * Whoever waits as the app asks them to, and mistypes now and then, never gets this far. It keeps people from guessing on with
 * new codes, and from filling a stranger's phone with messages.
 */
const LIMITS = {
  sent: { most: 12, minutes: 10, says: 'Too many codes were asked for. Please wait ten minutes' },
  wrong: { most: 15, minutes: 60, says: 'Too many wrong codes were typed. Please wait an hour' },
} as const;
type Counted = keyof typeof LIMITS;

/** What a code is good for. The kind stands first, so that nothing a caller sends can make one code count for another thing. */
export type Purpose = 'sign-in' | `${'phone' | 'identity' | 'order' | 'money' | 'consent'}: ${string}`;

const codes = table<Row & { digits: string; tries: number }>('code', 20, () => []);
/**
 * When codes of one kind went to a recipient, and when wrong ones came back. A right one ends the count. Other orders, sums or
 * requests give nobody more tries.
 */
const counts = table<Row & Record<Counted, number[]>>('code-count', 19, () => []);
const countOf = (purpose: Purpose, recipient: string): string => idFor(purpose.split(':')[0] as Purpose, recipient);
function count(world: World, id: string, what: Counted): void {
  const known = counts(world).get(id) ?? counts(world).add({ _id: id, sent: [], wrong: [] });
  known[what].push(world.now());
}
function checkLimit(world: World, id: string, what: Counted): void {
  const { most, minutes, says } = LIMITS[what];
  const recent =
    counts(world)
      .get(id)
      ?.[what].filter(at => at > world.now() - minutes * 60_000) ?? [];
  if (recent.length >= most) throw new Refusal(429, says);
}
const idFor = (purpose: Purpose, recipient: string): string => `${purpose} > ${recipient.replace(/\s/g, '').toLowerCase()}`;

/** A phone as a recipient: the same number belongs to somebody else in another country. */
export const phoneIn = (extension: unknown, number: unknown): string =>
  `+${`${String(extension ?? '')}${String(number)}`.replace(/\D/g, '')}`;

/** What a code of the orders is good for: one action on one of them. */
export const codeFor = (action: unknown, order: unknown): Purpose => `order: ${String(action)} ${String(order ?? '')}`;

/** Sends a code: it counts once, for this purpose and this recipient only. */
export function sendCode(world: World, purpose: Purpose, recipient: string, digits = FOUR_DIGITS): void {
  const counted = countOf(purpose, recipient);
  checkLimit(world, counted, 'wrong');
  checkLimit(world, counted, 'sent');
  count(world, counted, 'sent');
  codes(world).add({ _id: idFor(purpose, recipient), digits, tries: 0 });
}

/** Whether the code that a recipient has was sent for something else that begins alike, such as another amount. */
export function isForOther(world: World, purpose: Purpose, beginning: string, recipient: string): boolean {
  const end = idFor(purpose, recipient).slice(purpose.length);
  return !codes(world).get(purpose + end) && !!codes(world).find(({ _id }) => _id.startsWith(beginning) && _id.endsWith(end));
}

/** Uses up the code that was sent, or refuses what was typed. A code that arrives as a number has lost its leading zeros. */
export function takeCode(world: World, purpose: Purpose, recipient: string, typed: unknown): void {
  const counted = countOf(purpose, recipient);
  checkLimit(world, counted, 'wrong');
  const sent = codes(world).get(idFor(purpose, recipient));
  if (sent && sent.tries >= TRIES) throw new Refusal(400, TRIED_TOO_OFTEN);
  const right = sent && (typeof typed === 'number' ? typed === Number(sent.digits) : typed === sent.digits);
  if (sent) sent.tries++;
  if (!right) {
    count(world, counted, 'wrong');
    throw new Refusal(400, WRONG_CODE);
  }
  codes(world).remove(sent._id);
  counts(world).remove(counted);
}
