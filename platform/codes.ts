import { parsePhoneNumberFromString } from 'libphonenumber-js/max';
import { latinDigits } from '@app/core/numbers';
import { Refusal, type Row, table, type World } from './world';

/** Every code that is sent here reads like this: with six digits, and with four. */
export const SIX_DIGITS = '407218';
export const FOUR_DIGITS = '4072';
/** What the register of importers and exporters knows, for whoever opens new businesses in India: no two are verified with one code. */
export const KNOWN_IEC = '0588001122';
export const isKnownIec = (code: string | undefined): boolean => /^05880011\d\d$/.test(code ?? '');
export const WRONG_CODE = 'This code is not right. Please check it';

export const TRIED_TOO_OFTEN = 'That was wrong too often. Please ask for a new code';
export const ONCE_MORE = 'This code is right. As many wrong ones were typed before, please ask for one more';
const TRIES = 5;
/** Whoever finds an old message on somebody's phone can do nothing with its code. */
const MINUTES = 15;
export const TOO_OLD = 'This code is too old. Please ask for a new one';
/**
 * Whoever waits as the app asks them to, and mistypes now and then, never gets this far. It keeps people from guessing on with
 * new codes, and from filling a stranger's phone with messages.
 */
const LIMITS = {
  sent: { most: 12, minutes: 10, says: 'Too many codes were asked for. Please wait ten minutes' },
  wrong: { most: 15, minutes: 60, says: 'Too many wrong codes were typed. Please wait an hour' },
} as const;
type Counted = keyof typeof LIMITS;
/** So many people may each ask for as many codes to one phone: else the first one would keep its owner from getting any. */
const ASKERS = 4;
/**
 * Whoever tries a phone's four digits hour after hour, or under many names, has found them within weeks, and would get the business that
 * waits for its owner. After so many wrong ones in so many days a right one may be luck, so that the next code of the same user has to be
 * right, too. Its owner, who has the phone, needs one code more then, whatever others type.
 * Ten tries find the four digits of one phone in a thousand.
 */
const GUESSED = { ofFour: 10, ofSix: 30, days: 30 };

/** What a code is good for. The kind stands first, so that nothing a caller sends can make one code count for another thing. */
export type Purpose = 'sign-in' | `${'phone' | 'identity' | 'order' | 'money' | 'consent'}: ${string}`;

interface CodeRow extends Row {
  digits: string;
  tries: number;
  sentAt: number;
  /** Whom its message has named as the one who is paid. */
  payee?: string;
  /** It has confirmed something. Who waits with the same in another window hears what, and not that they have mistyped it. */
  isUsed?: boolean;
  /** Only a newer one counts now: whoever types it all the same hasn't mistyped it. */
  isOff?: boolean;
}
/**
 * Where a code goes. Whoever may name a phone or a person that isn't theirs is named, too: their code is good for them alone, and what they
 * mistype is theirs.
 */
type Recipient = string | { to: string; by: string };
const partsOf = (recipient: Recipient) => (typeof recipient === 'string' ? { to: recipient, by: '' } : recipient);
const codes = table<CodeRow>('code', 20, () => []);
/**
 * When codes of one kind went to a recipient, and when wrong ones came back. A right one ends the count. Other orders, sums or
 * requests give nobody more tries.
 */
const counts = table<Row & Record<Counted, number[]> & { wasRight?: boolean }>('code-count', 19, () => []);
/** Of this user, and of everybody. */
function countsOf(purpose: Purpose, recipient: Recipient): { own: string; all: string } {
  const kind = purpose.split(':')[0] as Purpose;
  return { own: idFor(kind, recipient), all: idFor(kind, partsOf(recipient).to) };
}
const countIn = (world: World, id: string) => counts(world).get(id) ?? counts(world).add({ _id: id, sent: [], wrong: [] });
function count(world: World, { own, all }: ReturnType<typeof countsOf>, what: Counted): void {
  for (const id of new Set([own, all])) countIn(world, id)[what].push(world.now());
}
const countedSince = (world: World, id: string, what: Counted, minutes: number): number =>
  counts(world)
    .get(id)
    ?.[what].filter(at => at > world.now() - minutes * 60_000).length ?? 0;
function checkLimit(world: World, id: string, what: Counted, people = 1): void {
  const { most, minutes, says } = LIMITS[what];
  if (countedSince(world, id, what, minutes) >= most * people) throw new Refusal(429, says);
}
function idFor(purpose: Purpose, recipient: Recipient): string {
  const { to, by } = partsOf(recipient);
  return `${purpose} > ${to.replace(/\s/g, '').toLowerCase()}${by && ` for ${by}`}`;
}

const phoneAt = (digits: string) => [parsePhoneNumberFromString(`+${digits}`)].find(phone => phone?.isValid());
/**
 * A phone as a recipient: the same number belongs to somebody else in another country. It is one phone also with the 0 before it that only its
 * own country dials, and with the code of that country once more.
 */
export function phoneIn(extension: unknown, number: unknown): string {
  const typed = latinDigits(String(number ?? ''));
  const digits = typed.replace(/\D/g, '');
  const code = latinDigits(String(extension ?? '')).replace(/^[^1-9]+|\D/g, '');
  const [own, whole] = [phoneAt(code + digits), phoneAt(digits.replace(/^0+/, ''))];
  const namesCountry = typed.includes('+') || digits.startsWith('00');
  // A few countries have numbers so long that one with its code could be another one; none that is there is.
  const repeatsCode = whole?.countryCallingCode === code && (!own || whole.getType() === 'MOBILE');
  return ((namesCountry || repeatsCode ? whole : undefined) ?? own)?.number ?? `+${code}${digits}`;
}

/** What a code of the orders is good for: one action on one of them. */
export const codeFor = (action: unknown, order: unknown): Purpose => `order: ${String(action)} ${String(order ?? '')}`;

/** Sends a code: it counts once, for this purpose and this recipient only. */
export function sendCode(world: World, purpose: Purpose, recipient: Recipient, digits = FOUR_DIGITS, payee = ''): void {
  const counted = countsOf(purpose, recipient);
  checkLimit(world, counted.own, 'wrong');
  checkLimit(world, counted.own, 'sent');
  checkLimit(world, counted.all, 'sent', ASKERS);
  count(world, counted, 'sent');
  codes(world).add({ _id: idFor(purpose, recipient), digits, tries: 0, sentAt: world.now(), payee });
}
/** Whoever is asked for a code by a colleague knows nothing of what it does but what its message says. */
export function checkPayee(world: World, purpose: Purpose, recipient: string, payee: string): void {
  const said = codes(world).get(idFor(purpose, recipient))?.payee;
  if (said && said !== payee) throw new Refusal(409, 'This code was sent for another payment. Please look again');
}
/** Takes back the codes that a recipient has for other things that begin alike. */
export function dropOthers(world: World, purpose: Purpose, beginning: string, recipient: string): void {
  const end = idFor(purpose, recipient).slice(purpose.length);
  for (const code of codes(world).filter(({ _id }) => _id.startsWith(beginning) && _id.endsWith(end)))
    if (code._id !== purpose + end) code.isOff = true;
}
/**
 * When a user began to read what they confirm now: before the last code came, and so many seconds ago as their page says. That one may
 * have come since for the same, or for something else that they have begun in another window.
 */
export function readSince(world: World, purpose: Purpose, recipient: string, readFor: unknown): number {
  const { sentAt = world.now() } = codes(world).get(idFor(purpose, recipient)) ?? {};
  return Math.max(0, Math.min(sentAt, world.now() - 1000 * (Number(readFor) || 0)));
}

/** Whether the code that a recipient has was sent for something else that begins alike, such as another amount. */
export function isForOther(world: World, purpose: Purpose, beginning: string, recipient: string): boolean {
  const end = idFor(purpose, recipient).slice(purpose.length);
  const isGood = ({ _id, isUsed }: CodeRow) => !isUsed && _id.endsWith(end);
  return (
    !codes(world).find(code => isGood(code) && code._id === purpose + end) &&
    !!codes(world).find(code => isGood(code) && code._id.startsWith(beginning))
  );
}

/** Uses up the code that was sent, or refuses what was typed. A code that arrives as a number has lost its leading zeros. */
export function takeCode(world: World, purpose: Purpose, recipient: Recipient, typed: unknown): void {
  const counted = countsOf(purpose, recipient);
  checkLimit(world, counted.own, 'wrong');
  const sent = codes(world).get(idFor(purpose, recipient));
  // Here is nothing to guess, so it doesn't count: else a stranger could lock somebody out without a single code.
  if (!sent || sent.isUsed) throw new Refusal(400, WRONG_CODE);
  if (sent.isOff || sent.sentAt < world.now() - MINUTES * 60_000) throw new Refusal(400, TOO_OLD);
  if (sent.tries >= TRIES) throw new Refusal(400, TRIED_TOO_OFTEN);
  sent.tries++;
  const own = countIn(world, counted.own);
  if (typed !== (typeof typed === 'number' ? Number(sent.digits) : sent.digits)) {
    count(world, counted, 'wrong');
    own.wasRight = false;
    throw new Refusal(400, WRONG_CODE);
  }
  const most = sent.digits.length > 4 ? GUESSED.ofSix : GUESSED.ofFour;
  if (!own.wasRight && countedSince(world, counted.all, 'wrong', GUESSED.days * 1440) >= most) {
    own.wasRight = true;
    sent.isOff = true;
    throw new Refusal(400, ONCE_MORE);
  }
  for (const id of Object.values(counted)) counts(world).remove(id);
  sent.isUsed = true;
}
