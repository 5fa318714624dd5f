import { readdirSync } from 'node:fs';
import { fileURLToPath, pathToFileURL } from 'node:url';
import type { AppLanguage } from '@app/records/hosted';
import type { Word, Words } from '@app/records/lists';

const folder = fileURLToPath(new URL('../src/words/', import.meta.url));

/** The languages of the app, each under its own name, in the order of the texts in `src/words`. */
export const appLanguages: AppLanguage[] = [
  { code: 'en', name: 'English' },
  { code: 'hi', name: 'हिन्दी' },
  { code: 'ms', name: 'Bahasa Melayu' },
];
export const LANGUAGES = appLanguages.map(({ code }) => code);

/** Each file of the folder with its words, so that a new area is a new file and nothing else. */
export const wordFiles: Record<string, Words> = Object.fromEntries(
  await Promise.all(
    readdirSync(folder)
      .filter(file => file.endsWith('.ts'))
      .sort()
      .map(async file => [file, ((await import(pathToFileURL(folder + file).href)) as { default: Words }).default] as const),
  ),
);

const texts: Words = Object.assign({}, ...Object.values(wordFiles));
/** The text behind a key of the words, in one language. */
export const wordIn =
  (language: string) =>
  (key: string): string =>
    texts[key]?.[Math.max(LANGUAGES.indexOf(language), 0)] ?? key;

/** The hosted list: what the platform's editors have changed since the app was built. It lies over the app's own texts. */
export const wordsList: Word[] = [
  {
    word: 'about-us',
    variants: [
      { language: 'en', value: 'About us' },
      { language: 'hi', value: 'हमारे बारे में' },
      { language: 'ms', value: 'Tentang kami' },
    ],
  },
];
