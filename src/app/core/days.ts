type Moment = string | number | Date | null | undefined;

const DAY = 86_400_000;

/**
 * The day that a record means, as "2027-01-15". The app keeps a day as its noon in UTC, which no time zone moves to
 * another one. Older records have the midnight of whoever chose it: up to half a day before or after that of UTC.
 */
export function dayOf(kept: Moment): string {
  const time = new Date(kept ?? NaN).getTime();
  return isNaN(time) ? '' : new Date(time + DAY / 2 - 1).toISOString().slice(0, 10);
}
/** A day, "2027-01-15", as records keep it. */
export const keptDay = (day: string): string => `${day}T12:00:00.000Z`;

/** "15th Jan, 2027", made from "Jan 15, 2027": how all days are written in English. Other languages have no such endings. */
export const inOrder = (english: string): string =>
  english.replace(/([A-Z][a-z]+) (\d\d?)\b/, (_, month: string, day: string) => {
    const ending = /1\d/.test(day) ? 'th' : (['th', 'st', 'nd', 'rd'][Number(day) % 10] ?? 'th');
    return `${day}${ending} ${month}`;
  });

/** The day at the user's place at that moment, as "2027-01-15": today, unless another one is given. */
export function dayAt(moment: Exclude<Moment, null> = new Date()): string {
  const time = new Date(moment);
  if (isNaN(time.getTime())) return '';
  const parts = [String(time.getFullYear()).padStart(4, '0'), time.getMonth() + 1, time.getDate()];
  return parts.map(part => String(part).padStart(2, '0')).join('-');
}
/** The same moment by the clock of the lender in India, so that its day stands at its beginning. */
export const lenderTime = (moment: string | number | Date): string =>
  new Date(new Date(moment).getTime() + 5.5 * 3600_000).toISOString().replace('Z', '+05:30');
/** The day in India at that moment: the lender books by its own calendar, wherever its borrower is. */
export const lenderDay = (moment: string | number | Date = Date.now()): string => lenderTime(moment).slice(0, 10);
/** The day is over at the user's place: an offer that was valid until then no longer is. */
export const isOver = (kept: Moment): boolean => !!dayOf(kept) && dayOf(kept) < dayAt();
