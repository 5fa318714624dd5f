/** What stands in a list of a record. Services leave out a whole list, or write none as an empty text or record. */
export const entriesOf = <T>(list: readonly (T | null | undefined)[] | null | undefined): T[] =>
  (Object.keys(list ?? {}).length ? list! : []).filter(entry => entry !== null && entry !== undefined) as T[];

/**
 * Brings an answer into the one form that the app reads, whichever service it comes from. Without this one odd value would
 * take its whole page down:
 * - Lists of records lose their empty entries. Lists of plain values keep theirs: there the place of a value may count.
 * - A list that was written as a record, { 0: …, 1: … }, is a list again.
 * - Moments are texts as "2027-01-15T10:00:00.000Z", also where a service counts seconds or leaves out the zone of its clock.
 */
export function tidied<T>(answer: T): T {
  if (!answer || typeof answer !== 'object') return answer;
  const found = (isNumbered(answer) ? Object.values(answer) : answer) as Record<string, unknown>;
  if (Array.isArray(found) && found.includes(null) && found.every(entry => typeof entry === 'object'))
    found.splice(0, Infinity, ...entriesOf(found));
  for (const [name, value] of Object.entries(found)) {
    const own = typeof value === 'object' ? tidied(value) : MOMENT.test(name) ? momentOf(value) : value;
    if (own !== value) found[name] = own;
  }
  return found as T;
}
const isNumbered = (record: object): boolean =>
  !Array.isArray(record) && '0' in record && Object.keys(record).every((key, place) => key === String(place));

/** created_at, paymentDate, kycVerifiedOn, date_of_arrival */
const MOMENT = /(^at|[dD]ate(_of_\w+)?|_at|[a-z](At|On))$/;

function momentOf(value: unknown): unknown {
  const text = String(value);
  // Seconds have ten digits from 2001 on, and milliseconds thirteen.
  if (/^\d{10}(\d{3})?$/.test(text)) return new Date(Number(text.padEnd(13, '0'))).toISOString();
  const [, day, time] = /^(\d{4}-\d\d-\d\d)[ T](\d\d:\d\d(?::\d\d(?:\.\d+)?)?)$/.exec(text) ?? [];
  return day ? `${day}T${time}Z` : value;
}
