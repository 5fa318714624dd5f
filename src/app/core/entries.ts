/** The entries of a list in a response, without empty ones. Services leave out an empty list, or send an empty text or object for it. */
export const entriesOf = <T>(list: readonly (T | null | undefined)[] | null | undefined): T[] =>
  (Object.keys(list ?? {}).length ? list! : []).filter(entry => entry !== null && entry !== undefined) as T[];

/**
 * Normalises a response, whichever service it comes from. Without this a single odd value would break its whole page:
 * - Lists of records lose their empty entries. Lists of plain values keep theirs, because the position of a value may matter.
 * - A list that was sent as an object, { 0: …, 1: … }, becomes an array.
 * - Timestamps become texts like "2027-01-15T10:00:00.000Z", also if a service sends seconds or leaves out the time zone. Those that
 *   a request sends back stay as they are.
 */
export function normalizeResponse<T>(answer: T): T {
  if (!answer || typeof answer !== 'object') return answer;
  const found = (isNumbered(answer) ? Object.values(answer) : answer) as Record<string, unknown>;
  if (Array.isArray(found) && found.includes(null) && found.every(entry => typeof entry === 'object'))
    found.splice(0, Infinity, ...entriesOf(found));
  for (const [name, value] of Object.entries(found)) {
    const own = typeof value === 'object' ? normalizeResponse(value) : isMoment(name) ? momentOf(value) : value;
    if (own !== value) found[name] = own;
  }
  return found as T;
}
const isNumbered = (record: object): boolean =>
  !Array.isArray(record) && '0' in record && Object.keys(record).every((key, place) => key === String(place));

/** The names of timestamps: created_at, paymentDate, kycVerifiedOn, date_of_arrival */
const MOMENT = /(^at|[dD]ate(_of_\w+)?|_at|[a-z](At|On))$/;
/** The timestamps that a request sends back, as the service expects. */
const SENT_BACK = ['orderDate', 'payment_due_date'];
const isMoment = (name: string): boolean => MOMENT.test(name) && !SENT_BACK.includes(name);

export function momentOf<T>(value: T): T | string {
  const text = String(value);
  // Seconds have ten digits from 2001 on, and milliseconds thirteen.
  if (/^\d{10}(\d{3})?$/.test(text)) return new Date(Number(text.padEnd(13, '0'))).toISOString();
  const [, day, time] = /^(\d{4}-\d\d-\d\d)[ T](\d\d:\d\d(?::\d\d(?:\.\d+)?)?)$/.exec(text) ?? [];
  return day ? `${day}T${time}Z` : value;
}
