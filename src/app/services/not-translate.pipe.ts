import { Pipe, type PipeTransform } from '@angular/core';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';

/** Not pure: a page that shows while the user changes the language changes with it. */
@Pipe({ name: 'notTranslate', pure: false })
export class NotTranslatePipe implements PipeTransform {
  private asked?: string;
  private key: unknown;
  private text: unknown;

  transform<T>(value: T, ..._others: unknown[]): T | string {
    const language = storage.text('languageCode');
    if (value !== this.key || language !== this.asked) {
      this.text = translate(value);
      this.key = value;
      this.asked = language;
    }
    return this.text as T | string;
  }
}
