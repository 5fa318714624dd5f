import { Pipe, type PipeTransform } from '@angular/core';
import { clockTime, dayInNumbers, fullDate, shortDate } from '@app/core/dates';
import { translate } from '@app/core/words';

/** The start of a date's day in the user's time zone, in milliseconds. */
export const midnight = (date: Date): number => new Date(date).setHours(0, 0, 0, 0);
function isYesterday(date: Date): boolean {
  const yesterday = new Date();
  yesterday.setDate(yesterday.getDate() - 1);
  return midnight(date) === midnight(yesterday);
}

/** The heading above the messages of a day: "Today", "Yesterday", "12th Jan", or "12th Jan, 2026" in another year. */
export function chatDay(date: Date): string {
  const today = new Date();
  if (midnight(date) >= midnight(today)) return translate('Today');
  if (isYesterday(date)) return translate('Yesterday');
  return date.getFullYear() === today.getFullYear() ? shortDate(date) : fullDate(date);
}

/** When the last message of a conversation was written: the time for today, "Yesterday", or the date. */
export function chatDate(value: string | number | Date | null | undefined): string {
  const date = new Date(value ?? NaN);
  if (isNaN(date.getTime())) return '';
  if (midnight(date) === midnight(new Date())) return clockTime(date);
  if (isYesterday(date)) return translate('Yesterday');
  return dayInNumbers(date);
}

/** Impure because the list may stay open overnight, when today's times become "Yesterday". */
@Pipe({ name: 'chatDate', pure: false })
export class ChatDatePipe implements PipeTransform {
  readonly transform = chatDate;
}
