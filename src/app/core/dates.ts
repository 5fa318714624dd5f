import { dayOf } from './days';
import { language, translate } from './words';

type Moment = string | number | Date | null | undefined;

// Moments: when something happened, at the clock of whoever reads it

/** "Jan 15", with the months of the user's language. */
export const shortDate = (date: Moment): string => inWords(date, 'short');
/** "Jan 15, 2027" */
export const fullDate = (date: Moment): string => inWords(date, 'full');
/** "02:30 PM" */
export const clockTime = (date: Moment): string => inWords(date, 'time');
/** "January 2027" */
export const monthText = (date: Moment): string => inWords(date, 'month');
/** "Jan 15, 2027, 16:20", or "Today, 16:20" */
export function momentText(date: Moment): string {
  const isToday = new Date(date ?? NaN).toDateString() === new Date().toDateString();
  const time = inWords(date, 'time24');
  return time && `${isToday ? translate('Today') : fullDate(date)}, ${time}`;
}

/** "26 hours": how long it is until a moment, in the unit that says it best. Empty once it is over. */
export function timeUntil(date: Moment): string {
  const minutes = (new Date(date ?? NaN).getTime() - Date.now()) / 60_000;
  if (!(minutes > 0)) return '';
  const [count, unit] =
    minutes < 120 ? [Math.max(minutes, 1), 'minute'] : minutes < 2880 ? [minutes / 60, 'hour'] : [minutes / 1440, 'day'];
  return new Intl.NumberFormat(language(), { style: 'unit', unit, unitDisplay: 'long' }).format(Math.floor(count));
}

// Days: what somebody has chosen in a calendar, the same day for everybody, wherever it is read

export { dayAt, dayOf, isOver, keptDay } from './days';

/** "Jan 15", of a day that was chosen */
export const shortDay = (kept: Moment): string => inWords(dayOf(kept), 'short', 'UTC');
/** "Jan 15, 2027", of a day that was chosen */
export const fullDay = (kept: Moment): string => inWords(dayOf(kept), 'full', 'UTC');
/** "Fri, Jan 15, 2027", of a day that was chosen */
export const longDay = (kept: Moment): string => inWords(dayOf(kept), 'long', 'UTC');

/** "16th Jan" or "16th Jan, 2027", as lenders write a day; other languages have no such endings. */
export function nthDay(kept: Moment, hasYear = false): string {
  const day = dayOf(kept);
  if (!day || language() !== 'en') return hasYear ? fullDay(kept) : shortDay(kept);
  const [month] = shortDay(kept).split(' ');
  const date = Number(day.slice(8));
  const ending = date > 10 && date < 14 ? 'th' : (['th', 'st', 'nd', 'rd'][date % 10] ?? 'th');
  return `${date}${ending} ${month}${hasYear ? `, ${day.slice(0, 4)}` : ''}`;
}

const LOOKS = {
  short: { month: 'short', day: 'numeric' },
  full: { year: 'numeric', month: 'short', day: 'numeric' },
  long: { weekday: 'short', year: 'numeric', month: 'short', day: 'numeric' },
  month: { year: 'numeric', month: 'long' },
  time: { hour: '2-digit', minute: '2-digit' },
  time24: { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

/** Making a format takes far longer than using it, and a long chat needs the same one for each message. */
const formats = new Map<string, Intl.DateTimeFormat>();

function inWords(date: Moment, look: keyof typeof LOOKS, timeZone?: 'UTC'): string {
  const time = new Date(date || NaN);
  if (isNaN(time.getTime())) return '';
  const key = [language(), look, timeZone].join();
  if (!formats.has(key)) formats.set(key, new Intl.DateTimeFormat(language(), { ...LOOKS[look], timeZone }));
  return formats.get(key)!.format(time);
}

/** This time tomorrow, as the markers keep it that silence a reminder for a day. */
export function tomorrow(): string {
  const date = new Date();
  date.setDate(date.getDate() + 1);
  return String(date);
}
