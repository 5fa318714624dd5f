import { signal } from '@angular/core';
import type { Word } from '@app/records/lists';
import { environment } from '@env';
import { storage } from './storage';

type Texts = Readonly<Record<string, string>>;
/** The values for the placeholders of a text. Those from a record may be missing. */
export type Values = Record<string, string | number | null | undefined>;
type LoadTexts = () => Promise<{ default: Texts }>;

/** The app's own texts by language: those of the first pages, then all others. */
const TEXT_FILES: Record<string, readonly [first: LoadTexts, rest: LoadTexts]> = {
  en: [() => import('../../words/built/en-first.json'), () => import('../../words/built/en-rest.json')],
  hi: [() => import('../../words/built/hi-first.json'), () => import('../../words/built/hi-rest.json')],
  ms: [() => import('../../words/built/ms-first.json'), () => import('../../words/built/ms-rest.json')],
};

const loaded = new Map<LoadTexts, Texts>();
/** The language whose texts show. After a change it stays the old one until the new texts have loaded. */
let shownLanguage = 'en';
/** Texts that the platform's editors have changed since the app was built. They take precedence over the app's own. */
let hostedWords: Map<string, Word> | undefined;
/** Changes with the texts. `translate` reads it, so that visible pages render again with the new ones. */
const edition = signal(0);

export const language = (): string => storage.text('languageCode') || 'en';

/** Adds the app's language to the URL of a page hosted by the platform, which would otherwise use the phone's language. */
export function withLanguage(address: string): string {
  const [page, place] = address.split('#');
  return [`${page}${page.includes('?') ? '&' : '?'}lang=${language()}`, place].filter(part => part !== undefined).join('#');
}

const filesOf = (code: string) => TEXT_FILES[code] ?? TEXT_FILES['en'];

/** Loads the Hindi font along with the texts. Arriving later, it would change the layout and move the buttons. */
function preloadFont(code: string): void {
  if (code !== 'hi') return;
  for (const weight of [500, 600, 700]) document.fonts?.load(`${weight} 16px "Noto Sans Devanagari"`, 'अ').catch(() => undefined);
}

async function load(parts: 1 | 2): Promise<void> {
  const code = language();
  const missing = filesOf(code)
    .slice(0, parts)
    .filter(file => !loaded.has(file));
  if (!missing.length && shownLanguage === code) return;
  preloadFont(code);
  await Promise.all(missing.map(async file => loaded.set(file, (await file()).default)));
  // The user may have chosen another language meanwhile.
  if (code !== language()) return load(parts);
  shownLanguage = code;
  edition.update(n => n + 1);
}

/** Loads the texts of the pages before the sign-in. */
export const loadFirstWords = (): Promise<void> => load(1);
export const loadAllWords = (): Promise<void> => load(2);

/** Switches to the stored language: the texts, and `lang` for screen readers and the browser's own texts. */
export async function applyLanguage(): Promise<void> {
  document.documentElement.lang = language();
  await loadAllWords();
}

/** Stores the list of changed texts that the platform hosts. */
export function storeHostedWords(list: Word[]): void {
  storage.setRecord('languageJSON', list);
  hostedWords = undefined;
  edition.update(n => n + 1);
}

function hostedText(key: string): string | undefined {
  if (!hostedWords) {
    const list: unknown = storage.record('languageJSON');
    hostedWords = new Map();
    for (const entry of Array.isArray(list) ? (list as Word[]) : []) {
      const word = String(entry?.word);
      if (!hostedWords.has(word)) hostedWords.set(word, entry);
    }
  }
  const variants = hostedWords.get(key)?.variants;
  return Array.isArray(variants) ? variants.find(v => v?.language === language())?.value : undefined;
}

function ownText(key: string): string | undefined {
  for (const file of filesOf(shownLanguage)) {
    const text = loaded.get(file)?.[key];
    if (text) return text;
  }
  return undefined;
}

/**
 * The text of a key in the user's language, or the key itself if it has no text. `{name}` in the text is replaced by the
 * value of that name, or by "…" if the value is missing. Any value of a record will do as a key: without a text, it comes back as it is.
 */
export function translate<T>(key: T, values?: Values): T | string {
  edition();
  const word = String(key);
  const text = hostedText(word) || ownText(word) || (CODE.test(word) ? inPlainWords(word) : key);
  if (text === key && !environment.production && KEY.test(word) && areAllLoaded()) console.error(`"${word}" has no text in src/words`);
  if (!values || typeof text !== 'string') return text;
  return text.replace(/\{(\w+)\}/g, (whole, name: string) => (name in values ? shownValue(values[name]) : whole));
}
/** Shows a missing value as "…", because nobody would notice a gap: "You accepted from Kaveri". */
const shownValue = (value: Values[string]): string => (value || value === 0 ? String(value) : '…');

const areAllLoaded = (): boolean => filesOf(shownLanguage).every(file => loaded.has(file));
/** The form of the app's own keys. One without a text is a mistake. */
const KEY = /^[a-z\d]+(-[a-z\d]+)+$/;

/** A status that has no text yet, such as "PARTLY_SHIPPED". It shows as "Partly shipped". */
const CODE = /^[A-Z\d]+(_[A-Z\d]+)+$/;
const inPlainWords = (code: string): string => code[0] + code.slice(1).replaceAll('_', ' ').toLowerCase();

/** The texts of these keys as sentences, each with the full stop of the user's language. */
export const sentences = (...keys: string[]): string => keys.map(key => translate('sentence', { text: translate(key) })).join(' ');

/** Changes whenever the texts or the language change, so that cached translations can be renewed. */
export const wordsEdition = (): string => `${edition()} ${language()}`;
