import { storedDay, dayBeforeMonth } from './days';
import { momentOf } from './entries';
import { language, translate } from './words';

type Moment = string | number | Date | null | undefined;

// Moments: when something happened, in the time zone of the user

/** "15th Jan", with the months of the user's language */
export const shortDate = (date: Moment): string => formatDate(date, 'short');
/** "15th Jan, 2027" */
export const fullDate = (date: Moment): string => formatDate(date, 'full');
/** "02:30 PM" */
export const clockTime = (date: Moment): string => formatDate(date, 'time');
/** "10:00 AM" for 10, in opening hours */
export const hourText = (hour: number): string => formatDate(Date.UTC(2027, 0, 1, hour), 'time', 'UTC');
/** "01/15/2027", where there is no room for words */
export const dayInNumbers = (date: Moment): string => formatDate(date, 'numbers');
/** "January 2027" */
export const monthText = (date: Moment): string => formatDate(date, 'month');
/** "15th Jan, 2027, 04:20 PM", or "Today, 04:20 PM" */
export function momentText(date: Moment): string {
  const isToday = new Date(date ?? NaN).toDateString() === new Date().toDateString();
  const time = clockTime(date);
  return time && `${isToday ? translate('Today') : fullDate(date)}, ${time}`;
}

// Days: dates chosen in a calendar, which are the same day in every time zone

export { localDay, storedDay, dayBeforeMonth, isDayPast, toStoredDay, lenderDay } from './days';

/** "15th Jan", of a day that was chosen */
export const shortDay = (stored: Moment): string => formatDate(storedDay(stored), 'short', 'UTC');
/** "15th Jan, 2027", of a day that was chosen */
export const fullDay = (stored: Moment): string => formatDate(storedDay(stored), 'full', 'UTC');
/** "Fri, 15th Jan, 2027", of a day that was chosen */
export const longDay = (stored: Moment): string => formatDate(storedDay(stored), 'long', 'UTC');

const FORMAT_OPTIONS = {
  short: { month: 'short', day: 'numeric' },
  full: { year: 'numeric', month: 'short', day: 'numeric' },
  long: { weekday: 'short', year: 'numeric', month: 'short', day: 'numeric' },
  month: { year: 'numeric', month: 'long' },
  time: { hour: '2-digit', minute: '2-digit' },
  numbers: { month: '2-digit', day: '2-digit', year: 'numeric' },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

/**
 * Cached formats, because creating one takes far longer than using it, and a long chat needs the same one for each
 * message. A format keeps the time zone in which it was created, so the key contains the offset, in case the user travels.
 */
const formats = new Map<string, Intl.DateTimeFormat>();

function formatDate(date: Moment, style: keyof typeof FORMAT_OPTIONS, timeZone?: 'UTC'): string {
  const time = new Date(momentOf(date) || NaN);
  if (isNaN(time.getTime())) return '';
  const key = [language(), style, timeZone ?? time.getTimezoneOffset()].join();
  // Hindi says "in the evening" where others write "PM".
  const dayPeriod = style === 'time' && language() === 'hi' ? 'short' : undefined;
  if (!formats.has(key)) formats.set(key, new Intl.DateTimeFormat(language(), { ...FORMAT_OPTIONS[style], dayPeriod, timeZone }));
  const text = formats.get(key)!.format(time);
  return language() === 'en' ? dayBeforeMonth(text) : text;
}

/** This time tomorrow, in the format that is stored to hide a reminder for a day. */
export function tomorrow(): string {
  const date = new Date();
  date.setDate(date.getDate() + 1);
  return String(date);
}
