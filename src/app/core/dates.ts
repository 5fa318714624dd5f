import { storage } from './storage';

type Moment = string | number | Date | null | undefined;

/** "Jan 15", with the months of the user's language. */
export function shortDate(date: Moment): string {
  const time = new Date(date ?? NaN);
  if (isNaN(time.getTime())) return '';
  return new Intl.DateTimeFormat(storage.text('languageCode') || 'en', { month: 'short', day: 'numeric' }).format(time);
}

/** A moment as reports want it: its milliseconds as text, null when there is none. */
export const inMilliseconds = (date: Moment): string | null => (date ? String(new Date(date).getTime()) : null);

/** This time tomorrow, as the markers keep it that silence a reminder for a day. */
export function tomorrow(): string {
  const date = new Date();
  date.setDate(date.getDate() + 1);
  return String(date);
}
