import { storage } from './storage';
import { translate } from './words';

type Moment = string | number | Date | null | undefined;

/** "Jan 15", with the months of the user's language. */
export const shortDate = (date: Moment): string => inWords(date, { month: 'short', day: 'numeric' });
/** "Jan 15, 2027" */
export const fullDate = (date: Moment): string => inWords(date, { year: 'numeric', month: 'short', day: 'numeric' });
/** "Fri, Jan 15, 2027" */
export const longDate = (date: Moment): string => inWords(date, { weekday: 'short', year: 'numeric', month: 'short', day: 'numeric' });

/** "Jan 15, 2027, 16:20", or "Today, 16:20" */
export function momentText(date: Moment): string {
  const isToday = new Date(date ?? NaN).toDateString() === new Date().toDateString();
  const time = inWords(date, { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' });
  return time && `${isToday ? translate('Today') : fullDate(date)}, ${time}`;
}

function inWords(date: Moment, look: Intl.DateTimeFormatOptions): string {
  const time = new Date(date ?? NaN);
  return isNaN(time.getTime()) ? '' : new Intl.DateTimeFormat(storage.text('languageCode') || 'en', look).format(time);
}

/** A moment as reports want it: its milliseconds as text, null when there is none. */
export const inMilliseconds = (date: Moment): string | null => (date ? String(new Date(date).getTime()) : null);

/** This time tomorrow, as the markers keep it that silence a reminder for a day. */
export function tomorrow(): string {
  const date = new Date();
  date.setDate(date.getDate() + 1);
  return String(date);
}
