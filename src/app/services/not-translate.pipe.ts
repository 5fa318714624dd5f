import { Pipe, type PipeTransform } from '@angular/core';
import { translate, type Values, wordsEdition } from '@app/core/words';

/**
 * Translates a key into the user's language, despite its name: `'pay-this-much' | notTranslate: { amount }`. Impure, so that an open page
 * switches at once when translations arrive or the language changes.
 */
@Pipe({ name: 'notTranslate', pure: false })
export class NotTranslatePipe implements PipeTransform {
  private textEdition?: string;
  private key: unknown;
  private values?: Values;
  private text: unknown;

  transform<T>(value: T, values?: Values): T | string {
    const edition = wordsEdition();
    if (value !== this.key || edition !== this.textEdition || values !== this.values) {
      this.text = translate(value, values);
      this.key = value;
      this.values = values;
      this.textEdition = edition;
    }
    return this.text as T | string;
  }
}
