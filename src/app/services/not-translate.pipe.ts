import { Pipe, type PipeTransform } from '@angular/core';
import { translate, wordsEdition } from '@app/core/words';

/** Not pure: a page that shows takes on new words and another language at once. */
@Pipe({ name: 'notTranslate', pure: false })
export class NotTranslatePipe implements PipeTransform {
  private asked?: string;
  private key: unknown;
  private text: unknown;

  /** `values`: what stands in the text's own gaps, as in `'You pay {name}' | notTranslate: { name }`. */
  transform<T>(value: T, values?: unknown, ..._others: unknown[]): T | string {
    if (typeof value === 'string' && values && typeof values === 'object') return translate(value, values as Record<string, string>);
    const edition = wordsEdition();
    if (value !== this.key || edition !== this.asked) {
      this.text = translate(value);
      this.key = value;
      this.asked = edition;
    }
    return this.text as T | string;
  }
}
