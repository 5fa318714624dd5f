import { Pipe, type PipeTransform } from '@angular/core';
import { translate, wordsEdition } from '@app/core/words';

/** Not pure: a page that shows takes on new words and another language at once. */
@Pipe({ name: 'notTranslate', pure: false })
export class NotTranslatePipe implements PipeTransform {
  private asked?: string;
  private key: unknown;
  private text: unknown;

  transform<T>(value: T, ..._others: unknown[]): T | string {
    const edition = wordsEdition();
    if (value !== this.key || edition !== this.asked) {
      this.text = translate(value);
      this.key = value;
      this.asked = edition;
    }
    return this.text as T | string;
  }
}
