import { Pipe, type PipeTransform } from '@angular/core';
import { translate, type Values, wordsEdition } from '@app/core/words';

/**
 * Not pure: a page that shows takes on new words and another language at once. What a text leaves open is given beside its
 * key: `'pay-this-much' | notTranslate: { amount }`.
 */
@Pipe({ name: 'notTranslate', pure: false })
export class NotTranslatePipe implements PipeTransform {
  private asked?: string;
  private key: unknown;
  private values?: Values;
  private text: unknown;

  transform<T>(value: T, values?: Values): T | string {
    const edition = wordsEdition();
    if (value !== this.key || edition !== this.asked || values !== this.values) {
      this.text = translate(value, values);
      this.key = value;
      this.values = values;
      this.asked = edition;
    }
    return this.text as T | string;
  }
}
