import { plain } from '@app/core/checked-name';
import { zoned } from '@app/core/days';
import { toCoins } from '@app/core/money';
import { refuse, type World } from './world';

export const UNREADABLE = 'This request cannot be read';
export const TOO_LONG = 'This is too long. Please shorten what you have written';
type Fields = Record<string, unknown>;
/** What stands in place of a method of every object would be called wherever the object is written as a text. */
const withoutMethods = (name: string, value: unknown): unknown => (name && name in Object.prototype ? undefined : value);
/**
 * What somebody has sent, by whatever way it came. Lists that lie in each other by the thousand are refused here: nobody could read any more in
 * what they are kept, since they can't be written as a text again.
 */
export const parsed = (text: string): unknown => JSON.parse(text, withoutMethods);
/** What has to be a record: whatever else was sent is refused before anybody reads a field of it. */
export const recordSent = <T = Fields>(sent: unknown): T =>
  sent && typeof sent === 'object' && !Array.isArray(sent) ? (sent as T) : refuse(UNREADABLE);
/** A list of such records; what wasn't sent is empty. */
export const recordsSent = <T = Fields>(sent: unknown): T[] =>
  Array.isArray(sent ?? []) ? ((sent ?? []) as unknown[]).map(entry => recordSent<T>(entry)) : refuse(UNREADABLE);
/** A record that came as a text, beside files. */
export function jsonSent(sent: unknown): Fields {
  try {
    return recordSent(parsed(String(sent ?? '{}') || '{}'));
  } catch {
    return refuse(UNREADABLE);
  }
}

/** A text without the marks that turn it round: "artloZ" would read "Zoltra", and a sum after it another one. */
export const notTurned = (text: string): string => text.replace(/[\u202a-\u202e\u2066-\u2069]/g, '');

/** A text that others read. Nothing where none was sent. */
export function textSent(sent: unknown): string | undefined {
  if (sent === undefined || sent === null) return undefined;
  return typeof sent === 'string' ? notTurned(sent) : refuse(UNREADABLE);
}

/** Reading what forms send: sometimes an id, sometimes the whole record, sometimes nothing. */
export const idOr = (sent: unknown): string | undefined => {
  const id = sent && typeof sent === 'object' ? (sent as { _id?: unknown })._id : sent;
  return id ? String(id) : undefined;
};
export const listOf = (sent: unknown): string[] => [sent ?? []].flat().flatMap(entry => idOr(entry) ?? []);

/** A number, or a text in plain digits. Nobody means 16 with "0x10", or 500 with "5e2". */
export function numberOr(sent: unknown): number | undefined {
  const number = typeof sent === 'string' && /^\s*-?(\d+\.?\d*|\.\d+)\s*$/.test(sent) ? Number(sent) : sent;
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined;
}
export function isoDate(sent: unknown): string {
  // Nothing would be the first day of 1970.
  const date = new Date(zoned(sent as string | undefined) ?? NaN);
  // Nor do trades last until a year of five digits, which many a reader of days can't take.
  return date.getTime() < Date.UTC(10_000, 0) ? date.toISOString() : refuse('Please choose a day');
}
/** The day of a payment that was made elsewhere: today somewhere on earth, at the latest. */
export function dayPaid(world: World, sent: unknown): string {
  const day = isoDate(sent);
  return Date.parse(day) <= world.now() + 864e5 ? day : refuse('Please choose the day on which you paid');
}
/**
 * A day as it was written, since another time zone could make another one of it. It begins with year, month and day: whoever
 * lends until then takes them from there.
 */
export function dayText(sent: unknown): string {
  const text = String(sent);
  const day = /^\d{4}-\d\d-\d\d(?=T|$)/.exec(text)?.[0];
  // A 31st of February would be one of March for whoever reckons with it.
  const isReal = !!day && isoDate(text) && isoDate(day).startsWith(day);
  return isReal ? zoned(text) : refuse('Please choose a day');
}
export const dateOr = (sent: unknown): string | null => (sent && !Number.isNaN(Date.parse(String(sent))) ? isoDate(sent) : null);

/** More than any trade comes to. Far above it nobody could count the coins any more. */
const MOST = 1e13;
/**
 * Money as somebody sends it, in whole coins of its currency. Every call that takes an amount reads it here: nothing, less than
 * a coin and what is no number are refused, as is more than there is.
 */
export function amountSent(sent: unknown, currency: string): number {
  const amount = toCoins(numberOr(sent) ?? NaN, currency);
  if (!(amount > 0)) refuse('Please enter an amount');
  if (amount > MOST) refuse('This amount is too large');
  return amount;
}
/** How much somebody wants or offers of something. */
export function quantitySent(sent: unknown): number {
  const quantity = numberOr(sent) ?? 0;
  return quantity > 0 && quantity <= MOST ? quantity : refuse('Please enter a quantity');
}
/**
 * A price per unit as somebody sends it: with all its decimals, since a piece may cost less than a coin. Nothing where none was
 * named; what can't be read as a price isn't left out, or goods would be offered at another one than was meant.
 */
export function priceSent(sent: unknown): number | undefined {
  if (sent === undefined || sent === null || sent === '') return undefined;
  const price = numberOr(sent) ?? NaN;
  return price >= 0 && price <= MOST ? price : refuse('Please enter a price that can be paid');
}

/** The number on a paper as it was typed. Dashes alone are none, and a paper that names none would speak for any. */
export const codeSent = (value: unknown): string => (plain(String(value ?? '')) ? String(value) : '');
