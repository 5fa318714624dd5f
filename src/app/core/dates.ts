import { dayOf, inOrder } from './days';
import { language, translate } from './words';

type Moment = string | number | Date | null | undefined;

// Moments: when something happened, at the clock of whoever reads it

/** "15th Jan", with the months of the user's language */
export const shortDate = (date: Moment): string => inWords(date, 'short');
/** "15th Jan, 2027" */
export const fullDate = (date: Moment): string => inWords(date, 'full');
/** "02:30 PM" */
export const clockTime = (date: Moment): string => inWords(date, 'time');
/** "10:00 AM", of an hour that is the same at every place */
export const hourText = (hour: number): string => inWords(Date.UTC(2027, 0, 1, hour), 'time', 'UTC');
/** "01/15/2027", where there is no room for words */
export const dayInNumbers = (date: Moment): string => inWords(date, 'numbers');
/** "January 2027" */
export const monthText = (date: Moment): string => inWords(date, 'month');
/** "15th Jan, 2027, 04:20 PM", or "Today, 04:20 PM" */
export function momentText(date: Moment): string {
  const isToday = new Date(date ?? NaN).toDateString() === new Date().toDateString();
  const time = clockTime(date);
  return time && `${isToday ? translate('Today') : fullDate(date)}, ${time}`;
}

// Days: what somebody has chosen in a calendar, the same day for everybody, wherever it is read

export { dayAt, dayOf, inOrder, isOver, keptDay, lenderDay } from './days';

/** "15th Jan", of a day that was chosen */
export const shortDay = (kept: Moment): string => inWords(dayOf(kept), 'short', 'UTC');
/** "15th Jan, 2027", of a day that was chosen */
export const fullDay = (kept: Moment): string => inWords(dayOf(kept), 'full', 'UTC');
/** "Fri, 15th Jan, 2027", of a day that was chosen */
export const longDay = (kept: Moment): string => inWords(dayOf(kept), 'long', 'UTC');

const LOOKS = {
  short: { month: 'short', day: 'numeric' },
  full: { year: 'numeric', month: 'short', day: 'numeric' },
  long: { weekday: 'short', year: 'numeric', month: 'short', day: 'numeric' },
  month: { year: 'numeric', month: 'long' },
  time: { hour: '2-digit', minute: '2-digit' },
  numbers: { month: '2-digit', day: '2-digit', year: 'numeric' },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

/**
 * Making a format takes far longer than using it, and a long chat needs the same one for each message. It stays in the time zone
 * in which it was made, though its user may have landed in another one since.
 */
const formats = new Map<string, Intl.DateTimeFormat>();

function inWords(date: Moment, look: keyof typeof LOOKS, timeZone?: 'UTC'): string {
  const time = new Date(date || NaN);
  if (isNaN(time.getTime())) return '';
  const key = [language(), look, timeZone ?? time.getTimezoneOffset()].join();
  // Hindi says "in the evening" where others write "PM".
  const dayPeriod = look === 'time' && language() === 'hi' ? 'short' : undefined;
  if (!formats.has(key)) formats.set(key, new Intl.DateTimeFormat(language(), { ...LOOKS[look], dayPeriod, timeZone }));
  const text = formats.get(key)!.format(time);
  return language() === 'en' ? inOrder(text) : text;
}

/** This time tomorrow, as the markers keep it that silence a reminder for a day. */
export function tomorrow(): string {
  const date = new Date();
  date.setDate(date.getDate() + 1);
  return String(date);
}
