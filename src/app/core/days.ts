import { momentOf } from './entries';

// Days without a time: how records store them, and how they are compared. The local platform uses this file, too.

type Moment = string | number | Date | null | undefined;

const DAY = 86_400_000;

/**
 * The day that a stored date means, as "2027-01-15". The app stores a day as noon in UTC, which is the same day in nearly every time
 * zone. Older records contain midnight in the time zone of the user who chose the day, up to half a day before or after midnight in UTC.
 */
export function storedDay(stored: Moment): string {
  const time = new Date(momentOf(stored) ?? NaN).getTime();
  return isNaN(time) ? '' : new Date(time + DAY / 2 - 1).toISOString().slice(0, 10);
}
/** Converts a day such as "2027-01-15" to the form in which records store it. */
export const toStoredDay = (day: string): string => `${day}T12:00:00.000Z`;

/** Turns "Jan 15, 2027" into "15th Jan, 2027". */
export const dayBeforeMonth = (english: string): string =>
  english.replace(/([A-Z][a-z]+) (\d\d?)\b/, (_, month: string, day: string) => {
    const ending = /1\d/.test(day) ? 'th' : (['th', 'st', 'nd', 'rd'][Number(day) % 10] ?? 'th');
    return `${day}${ending} ${month}`;
  });

/** The day in the user's time zone at a moment, as "2027-01-15"; today if no moment is given. */
export function localDay(moment: Exclude<Moment, null> = new Date()): string {
  const time = new Date(moment);
  if (isNaN(time.getTime())) return '';
  const parts = [String(time.getFullYear()).padStart(4, '0'), time.getMonth() + 1, time.getDate()];
  return parts.map(part => String(part).padStart(2, '0')).join('-');
}
/** A moment as an ISO text in Indian time, where the lender is, so that the text begins with the lender's day. */
export const lenderTime = (moment: string | number | Date): string =>
  new Date(new Date(moment).getTime() + 5.5 * 3600_000).toISOString().replace('Z', '+05:30');
/** The day in India at a moment, because the lender books by Indian days wherever the borrower is. */
export const lenderDay = (moment: string | number | Date = Date.now()): string => lenderTime(moment).slice(0, 10);
/** Whether a stored day is over in the user's time zone, so that an offer valid until then has expired. */
export const isDayPast = (stored: Moment): boolean => !!storedDay(stored) && storedDay(stored) < localDay();
