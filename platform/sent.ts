import { toCoins } from '@app/core/money';
import { refuse, world } from './world';

/** For what the app never sends. */
export const UNREADABLE = 'This request cannot be read';
type Fields = Record<string, unknown>;
/** A record, or the refusal of anything else. */
export const recordSent = <T = Fields>(sent: unknown): T =>
  sent && typeof sent === 'object' && !Array.isArray(sent) ? (sent as T) : refuse(UNREADABLE);
/** A list of records, empty if nothing was sent. */
export const recordsSent = <T = Fields>(sent: unknown): T[] =>
  Array.isArray(sent ?? []) ? ((sent ?? []) as unknown[]).map(entry => recordSent<T>(entry)) : refuse(UNREADABLE);
/** A record that came as a text, beside files. */
export function jsonSent(sent: unknown): Fields {
  try {
    return recordSent(JSON.parse(String(sent ?? '{}') || '{}'));
  } catch {
    return refuse(UNREADABLE);
  }
}

/** Reading what forms send: sometimes an id, sometimes the whole record, sometimes nothing. */
export const idOr = (sent: unknown): string | undefined => {
  const id = sent && typeof sent === 'object' ? (sent as { _id?: unknown })._id : sent;
  return id ? String(id) : undefined;
};
export const listOf = (sent: unknown): string[] => [sent ?? []].flat().flatMap(entry => idOr(entry) ?? []);

/** What somebody has typed, without spaces around it. */
export const text = (sent: unknown): string => String(sent ?? '').trim();
export const numberOr = (sent: unknown): number | undefined => {
  const number = sent === null || sent === '' ? NaN : Number(sent);
  return Number.isFinite(number) ? number : undefined;
};
function isoDate(sent: unknown): string {
  const date = new Date(sent as string);
  return Number.isNaN(date.getTime()) ? refuse('Please choose a day') : date.toISOString();
}
/** The day of a payment that was made elsewhere: today somewhere on earth, at the latest. */
export function dayPaid(sent: unknown): string {
  const day = isoDate(sent);
  return Date.parse(day) <= world.now() + 864e5 ? day : refuse('Please choose the day on which you paid');
}
/** A chosen day as the app wrote it, so that it stays the same day in every time zone. */
export function daySent(sent: unknown): string {
  const text = String(sent);
  return isoDate(text) && /^\d{4}-\d\d-\d\d(T|$)/.test(text) ? text : refuse('Please choose a day');
}
export const dateOr = (sent: unknown): string | null => (sent && !Number.isNaN(Date.parse(String(sent))) ? isoDate(sent) : null);

/** More than any trade comes to. */
const MOST = 1e13;
/** An amount of money, rounded to the smallest coin of its currency. Every call that takes one reads it here. */
export function amountSent(sent: unknown, currency: string): number {
  const amount = ['number', 'string'].includes(typeof sent) ? toCoins(Number(sent), currency) : NaN;
  return amount > 0 && amount <= MOST ? amount : refuse('Please enter an amount');
}
/** A price per unit, if one was sent. It keeps all decimals, since a piece may cost less than the smallest coin. */
export function priceSent(sent: unknown): number | undefined {
  if (sent === undefined || sent === null || sent === '') return undefined;
  const price = ['number', 'string'].includes(typeof sent) ? Number(sent) : NaN;
  return price >= 0 && price <= MOST ? price : refuse('Please enter a price that can be paid');
}
