import type { Word } from '@app/records/lists';
import { storage } from './storage';

let stored: string | null = null;
let words = new Map<string, Word>();

/** The list is long and a screen asks for dozens of words, so it is read anew only when another list was stored. */
function wordsList(): Map<string, Word> {
  const text = localStorage.getItem('languageJSON');
  if (text !== stored) {
    stored = text;
    const list: unknown = storage.record('languageJSON');
    words = new Map();
    for (const entry of Array.isArray(list) ? (list as Word[]) : []) {
      const key = String(entry?.word);
      if (!words.has(key)) words.set(key, entry);
    }
  }
  return words;
}

/** Says in which language the page is, for screen readers and for the browser's own texts. */
export const nameLanguage = (): void => void (document.documentElement.lang = storage.text('languageCode') || 'en');

/**
 * The text behind a word's key in the user's language, else the key itself. `{name}` inside the text is replaced by
 * the value of that name.
 */
export function translate<T>(key: T, values?: Record<string, string | number>): T | string {
  const language = storage.text('languageCode') || 'en';
  const variants = wordsList().get(String(key))?.variants;
  const text = (Array.isArray(variants) && variants.find(v => v?.language === language)?.value) || key;
  if (!values || typeof text !== 'string') return text;
  return text.replace(/\{(\w+)\}/g, (whole, name: string) => String(values[name] ?? whole));
}
