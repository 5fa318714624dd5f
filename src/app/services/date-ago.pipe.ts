import { Pipe, type PipeTransform } from '@angular/core';
import { translate } from '@app/core/words';

const UNITS: [string, number][] = [
  ['year', 31536000],
  ['month', 2592000],
  ['week', 604800],
  ['day', 86400],
  ['hour', 3600],
  ['minute', 60],
  ['second', 1],
];

/** How long ago something was: "5 minutes ago". Impure, so that the text stays right on a page that is open overnight. */
@Pipe({ name: 'dateAgo', pure: false })
export class DateAgoPipe implements PipeTransform {
  transform<T>(value: T, ..._others: unknown[]): T | string {
    if (!value) return value;
    const seconds = Math.floor((Date.now() - new Date(value as string | number | Date).getTime()) / 1000);
    if (seconds < 29) return translate('Just now');
    for (const [unit, length] of UNITS) {
      const count = Math.floor(seconds / length);
      if (count > 0) return translate(`{count} ${unit}${count > 1 ? 's' : ''} ago`, { count });
    }
    return value;
  }
}
