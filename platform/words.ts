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
export const LANGUAGE_CODES = appLanguages.map(({ code }) => code);

/** The texts of each file in the folder, so that a new area only needs a new file. */
export const wordFiles: Record<string, Words> = Object.fromEntries(
  await Promise.all(
    readdirSync(folder)
      .filter(file => file.endsWith('.ts'))
      .sort()
      .map(async file => [file, ((await import(pathToFileURL(folder + file).href)) as { default: Words }).default] as const),
  ),
);

const texts: Words = Object.assign({}, ...Object.values(wordFiles));
/** The text for a key in one language; the key itself if there is none. */
export const wordIn =
  (language: string) =>
  (key: string): string =>
    texts[key]?.[Math.max(LANGUAGE_CODES.indexOf(language), 0)] ?? key;

/** The hosted list: texts that the platform's editors changed since the app was built. They override the app's own texts. */
export const editedWords: Word[] = [
  {
    word: 'about-us',
    variants: [
      { language: 'en', value: 'About us' },
      { language: 'hi', value: 'हमारे बारे में' },
      { language: 'ms', value: 'Tentang kami' },
    ],
  },
];
