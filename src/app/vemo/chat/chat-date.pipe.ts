import { NgModule, Pipe, type PipeTransform } from '@angular/core';
import { clockTime } from '@app/core/dates';
import { language, translate } from '@app/core/words';

const isSameDay = (a: Date, b: Date): boolean => a.toDateString() === b.toDateString();

/** When a conversation was last written in: the time of today, "Yesterday", or the day. */
@Pipe({ name: 'chatDate' })
export class ChatDatePipe implements PipeTransform {
  transform(value: string | number | Date | null | undefined): string {
    const date = new Date(value ?? NaN);
    if (isNaN(date.getTime())) return '';
    const now = new Date();
    if (isSameDay(date, now)) return clockTime(date);
    if (isSameDay(date, new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1))) return translate('Yesterday');
    return date.toLocaleDateString(language(), { month: '2-digit', day: '2-digit', year: 'numeric' });
  }
}

@NgModule({ imports: [ChatDatePipe], exports: [ChatDatePipe] })
export class ChatDateModule {}
