import { Pipe, type PipeTransform } from '@angular/core';
import { translate } from '@app/core/words';

@Pipe({ name: 'notTranslate' })
export class NotTranslatePipe implements PipeTransform {
  transform<T>(value: T, ..._others: unknown[]): T | string {
    return translate(value);
  }
}
