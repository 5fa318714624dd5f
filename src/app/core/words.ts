import { signal } from '@angular/core';
import type { Word } from '@app/records/lists';
import { environment } from '@env';
import { storage } from './storage';

type Texts = Readonly<Record<string, string>>;
/** What a text leaves open; what a record lacks may be missing here, too. */
export type Values = Record<string, string | number | null | undefined>;
type File = () => Promise<{ default: Texts }>;

/** The app's own texts: what its first pages say, then all else. */
const OWN: Record<string, readonly [first: File, rest: File]> = {
  en: [() => import('../../words/built/en-first.json'), () => import('../../words/built/en-rest.json')],
  hi: [() => import('../../words/built/hi-first.json'), () => import('../../words/built/hi-rest.json')],
  ms: [() => import('../../words/built/ms-first.json'), () => import('../../words/built/ms-rest.json')],
};

const loaded = new Map<File, Texts>();
/** Whose texts show: the former language's, until those of a new one are there. */
let shown = 'en';
/** What the platform's editors have changed since the app was built lies over its own texts. */
let hosted: Map<string, Word> | undefined;
/** Whatever shows a text reads it, so that a page on the screen takes on new ones. */
const edition = signal(0);

export const language = (): string => storage.text('languageCode') || 'en';

/** The address of one of the platform's own pages, which speak the language of the app and not the phone's. */
export function inLanguage(address: string): string {
  const [page, place] = address.split('#');
  return [`${page}${page.includes('?') ? '&' : '?'}lang=${language()}`, place].filter(part => part !== undefined).join('#');
}

const filesOf = (code: string) => OWN[code] ?? OWN['en'];

/**
 * Fetches the letters along with the words. A page that shows before its letters are there is laid out anew with them, and
 * its buttons move.
 */
function fetchLetters(code: string): void {
  if (code !== 'hi') return;
  for (const weight of [500, 600, 700]) document.fonts?.load(`${weight} 16px "Noto Sans Devanagari"`, 'अ').catch(() => undefined);
}

async function load(parts: 1 | 2): Promise<void> {
  const code = language();
  const missing = filesOf(code)
    .slice(0, parts)
    .filter(file => !loaded.has(file));
  if (!missing.length && shown === code) return;
  fetchLetters(code);
  await Promise.all(missing.map(async file => loaded.set(file, (await file()).default)));
  // The user may have chosen another one meanwhile.
  if (code !== language()) return load(parts);
  shown = code;
  edition.update(n => n + 1);
}

/** Resolves once the pages before the sign-in have their words. */
export const firstWords = (): Promise<void> => load(1);
/** Resolves once every page has its words. */
export const allWords = (): Promise<void> => load(2);

/** Takes on the stored language: for the texts, for screen readers and for the browser's own texts. */
export async function useLanguage(): Promise<void> {
  document.documentElement.lang = language();
  await allWords();
}

/** Keeps the list that the platform hosts. */
export function useHostedWords(list: Word[]): void {
  storage.setRecord('languageJSON', list);
  hosted = undefined;
  edition.update(n => n + 1);
}

function hostedText(key: string): string | undefined {
  if (!hosted) {
    const list: unknown = storage.record('languageJSON');
    hosted = new Map();
    for (const entry of Array.isArray(list) ? (list as Word[]) : []) {
      const word = String(entry?.word);
      if (!hosted.has(word)) hosted.set(word, entry);
    }
  }
  const variants = hosted.get(key)?.variants;
  return Array.isArray(variants) ? variants.find(v => v?.language === language())?.value : undefined;
}

function ownText(key: string): string | undefined {
  for (const file of filesOf(shown)) {
    const text = loaded.get(file)?.[key];
    if (text) return text;
  }
  return undefined;
}

/**
 * The text behind a word's key in the user's language, else the key itself. `{name}` inside the text is replaced by
 * the value of that name; of one that isn't known it says so.
 */
export function translate<T>(key: T, values?: Values): T | string {
  edition();
  const word = String(key);
  const text = hostedText(word) || ownText(word) || (CODE.test(word) ? inPlainWords(word) : key);
  if (text === key && !environment.production && KEY.test(word) && areAllLoaded()) console.error(`"${word}" has no text in src/words`);
  if (!values || typeof text !== 'string') return text;
  return text.replace(/\{(\w+)\}/g, (whole, name: string) => (name in values ? said(values[name]) : whole));
}
/** What nobody knows leaves no hole, which would read as if nothing were missing: "You accepted from Kaveri". */
const said = (value: Values[string]): string => (value || value === 0 ? String(value) : '…');

const areAllLoaded = (): boolean => filesOf(shown).every(file => loaded.has(file));
/** What a record brings has no such form, so without a text it is a slip. */
const KEY = /^[a-z\d]+(-[a-z\d]+)+$/;

/** A state that the app has no words for yet: "PARTLY_SHIPPED". */
const CODE = /^[A-Z\d]+(_[A-Z\d]+)+$/;
const inPlainWords = (code: string): string => code[0] + code.slice(1).replaceAll('_', ' ').toLowerCase();

/** The texts of these keys as whole sentences, each with the sign that ends one in the user's language. */
export const sentences = (...keys: string[]): string => keys.map(key => translate('sentence', { text: translate(key) })).join(' ');

/** Tells apart what was translated before and after a change of the words. */
export const wordsEdition = (): string => `${edition()} ${language()}`;
