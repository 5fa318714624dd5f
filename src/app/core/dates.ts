import { storage } from './storage';
import { translate } from './words';

type Moment = string | number | Date | null | undefined;

// Moments: when something happened, at the clock of whoever reads it

/** "Jan 15", with the months of the user's language. */
export const shortDate = (date: Moment): string => inWords(date, 'short');
/** "Jan 15, 2027" */
export const fullDate = (date: Moment): string => inWords(date, 'full');
/** "Fri, Jan 15, 2027" */
export const longDate = (date: Moment): string => inWords(date, 'long');
/** "02:30 PM" */
export const clockTime = (date: Moment): string => inWords(date, 'time');
/** "Jan 15, 2027, 16:20", or "Today, 16:20" */
export function momentText(date: Moment): string {
  const isToday = new Date(date ?? NaN).toDateString() === new Date().toDateString();
  const time = inWords(date, 'time24');
  return time && `${isToday ? translate('Today') : fullDate(date)}, ${time}`;
}

// Days: what somebody has chosen in a calendar, the same day for everybody, wherever it is read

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

/** The day at the user's place at that moment, as "2027-01-15": today, unless another one is given. */
export function dayAt(moment: Exclude<Moment, null> = new Date()): string {
  const time = new Date(moment);
  if (isNaN(time.getTime())) return '';
  const parts = [String(time.getFullYear()).padStart(4, '0'), time.getMonth() + 1, time.getDate()];
  return parts.map(part => String(part).padStart(2, '0')).join('-');
}
/** The day is over at the user's place: an offer that was valid until then no longer is. */
export const isOver = (kept: Moment): boolean => !!dayOf(kept) && dayOf(kept) < dayAt();

/** "Jan 15", of a day that was chosen */
export const shortDay = (kept: Moment): string => inWords(dayOf(kept), 'short', 'UTC');
/** "Jan 15, 2027", of a day that was chosen */
export const fullDay = (kept: Moment): string => inWords(dayOf(kept), 'full', 'UTC');
/** "Fri, Jan 15, 2027", of a day that was chosen */
export const longDay = (kept: Moment): string => inWords(dayOf(kept), 'long', 'UTC');

const LOOKS = {
  short: { month: 'short', day: 'numeric' },
  full: { year: 'numeric', month: 'short', day: 'numeric' },
  long: { weekday: 'short', year: 'numeric', month: 'short', day: 'numeric' },
  time: { hour: '2-digit', minute: '2-digit' },
  time24: { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

/** Making a format takes far longer than using it, and a long chat needs the same one for each message. */
const formats = new Map<string, Intl.DateTimeFormat>();

function inWords(date: Moment, look: keyof typeof LOOKS, timeZone?: 'UTC'): string {
  const time = new Date(date || NaN);
  if (isNaN(time.getTime())) return '';
  const language = storage.text('languageCode') || 'en';
  const key = [language, look, timeZone].join();
  if (!formats.has(key)) formats.set(key, new Intl.DateTimeFormat(language, { ...LOOKS[look], timeZone }));
  return formats.get(key)!.format(time);
}

/** A moment as reports want it: its milliseconds as text, null when there is none. */
export const inMilliseconds = (date: Moment): string | null => (date ? String(new Date(date).getTime()) : null);

/** This time tomorrow, as the markers keep it that silence a reminder for a day. */
export function tomorrow(): string {
  const date = new Date();
  date.setDate(date.getDate() + 1);
  return String(date);
}
