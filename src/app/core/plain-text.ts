import type { ValidatorFn } from '@angular/forms';

/** The words of a marked-up text. A tag that never ends takes the rest of the text with it. */
export const withoutTags = (text: string | null | undefined): string => (text ?? '').replace(/<\/?[^>]+(>|$)/g, '');

/** How many letters a text has for who wrote it; the marks of a styled one don't count. */
export const textLength = (text: unknown): number => {
  const all = String(text ?? '');
  return all.startsWith('<p') ? withoutTags(all).replace(/&\w+;/g, ' ').length : all.length;
};

/** At most so many letters. */
export const atMost =
  (requiredLength: number): ValidatorFn =>
  ({ value }) => {
    const actualLength = textLength(value);
    return actualLength > requiredLength ? { maxlength: { requiredLength, actualLength } } : null;
  };
