import { roundAmount } from '@app/core/money';
import { refuse, world } from './world';

/** The refusal of requests that the app never sends. */
export const UNREADABLE = 'This request cannot be read';
type Fields = Record<string, unknown>;
/** The value if it is an object; refuses anything else. */
export const readObject = <T = Fields>(sent: unknown): T =>
  sent && typeof sent === 'object' && !Array.isArray(sent) ? (sent as T) : refuse(UNREADABLE);
/** A list of objects, empty if nothing was sent. */
export const readObjects = <T = Fields>(sent: unknown): T[] =>
  Array.isArray(sent ?? []) ? ((sent ?? []) as unknown[]).map(entry => readObject<T>(entry)) : refuse(UNREADABLE);
/** Parses an object that was sent as JSON text beside files. */
export function readJson(sent: unknown): Fields {
  try {
    return readObject(JSON.parse(String(sent ?? '{}') || '{}'));
  } catch {
    return refuse(UNREADABLE);
  }
}

/** Refuses a request in which a field is missing: a service that keeps only what was sent last would lose its value. */
export function requireFields<T extends object>(sent: T, ...names: (keyof T)[]): void {
  if (names.some(name => sent[name] === undefined)) refuse(UNREADABLE);
}
/** Refuses a request unless its fields have exactly these values. */
export function requireValues(sent: unknown, expected: object): void {
  const fields = readObject(sent);
  if (Object.entries(expected).some(([name, value]) => fields[name] !== value)) refuse(UNREADABLE);
}

/** The id in a form's field, which holds an id, a whole record or nothing. */
export const optionalId = (sent: unknown): string | undefined => {
  const id = sent && typeof sent === 'object' ? (sent as { _id?: unknown })._id : sent;
  return id ? String(id) : undefined;
};
export const readIds = (sent: unknown): string[] => [sent ?? []].flat().flatMap(entry => optionalId(entry) ?? []);

/** A typed text without surrounding spaces. */
export const readText = (sent: unknown): string => String(sent ?? '').trim();
export const optionalNumber = (sent: unknown): number | undefined => {
  const number = sent === null || sent === '' ? NaN : Number(sent);
  return Number.isFinite(number) ? number : undefined;
};
function isoDate(sent: unknown): string {
  const date = new Date(sent as string);
  return Number.isNaN(date.getTime()) ? refuse('Please choose a day') : date.toISOString();
}
/** The day of a payment made elsewhere. It may be a day ahead, because of time zones. */
export function readPaymentDay(sent: unknown): string {
  const day = isoDate(sent);
  return Date.parse(day) <= world.now() + 864e5 ? day : refuse('Please choose the day on which you paid');
}
/** A chosen day exactly as the app sent it, so that it stays the same day in every time zone. */
export function readDay(sent: unknown): string {
  const text = String(sent);
  return isoDate(text) && /^\d{4}-\d\d-\d\d(T|$)/.test(text) ? text : refuse('Please choose a day');
}
export const optionalDate = (sent: unknown): string | null => (sent && !Number.isNaN(Date.parse(String(sent))) ? isoDate(sent) : null);

/** The highest amount that is accepted, more than any trade is worth. */
const MAX_AMOUNT = 1e13;
/** An amount of money, rounded to the smallest coin of its currency. */
export function readAmount(sent: unknown, currency: string): number {
  const amount = ['number', 'string'].includes(typeof sent) ? roundAmount(Number(sent), currency) : NaN;
  return amount > 0 && amount <= MAX_AMOUNT ? amount : refuse('Please enter an amount');
}
/** A price per unit, if one was sent. It keeps all decimals, since a piece may cost less than the smallest coin. */
export function optionalPrice(sent: unknown): number | undefined {
  if (sent === undefined || sent === null || sent === '') return undefined;
  const price = ['number', 'string'].includes(typeof sent) ? Number(sent) : NaN;
  return price >= 0 && price <= MAX_AMOUNT ? price : refuse('Please enter a valid price');
}
