import type { ValidatorFn } from '@angular/forms';
import { plainTextOf } from './rich-text';

/** A rich text without its markup, for headings and other apps. */
export const withoutTags = (text: string | null | undefined): string => plainTextOf(text).trim();

/** The length of a text as its author sees it: the markup of a rich text doesn't count. */
export const textLength = (text: unknown): number => {
  const all = String(text ?? '');
  return all.startsWith('<p') ? all.replace(/<\/?[^>]+(>|$)/g, '').replace(/&\w+;/g, ' ').length : all.length;
};

/** Like `Validators.maxLength`, but the markup of a rich text doesn't count. */
export const atMost =
  (requiredLength: number): ValidatorFn =>
  ({ value }) => {
    const actualLength = textLength(value);
    return actualLength > requiredLength ? { maxlength: { requiredLength, actualLength } } : null;
  };
