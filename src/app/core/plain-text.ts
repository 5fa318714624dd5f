import type { ValidatorFn } from '@angular/forms';
import { wordsOf } from './marks';

/** What a marked-up text says, for where there are no marks: in another app, in a heading. */
export const withoutTags = (text: string | null | undefined): string => wordsOf(text).trim();

/** How many letters a text has for who wrote it; the marks of a styled one don't count. */
export const textLength = (text: unknown): number => {
  const all = String(text ?? '');
  return all.startsWith('<p') ? all.replace(/<\/?[^>]+(>|$)/g, '').replace(/&\w+;/g, ' ').length : all.length;
};

/** At most so many letters. */
export const atMost =
  (requiredLength: number): ValidatorFn =>
  ({ value }) => {
    const actualLength = textLength(value);
    return actualLength > requiredLength ? { maxlength: { requiredLength, actualLength } } : null;
  };
