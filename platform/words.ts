import { readdirSync } from 'node:fs';
import { fileURLToPath, pathToFileURL } from 'node:url';
import type { Word, Words } from '@app/records/lists';

const folder = fileURLToPath(new URL('../src/words/', import.meta.url));

/** Each file of the folder with its words, so that a new area is a new file and nothing else. */
export const areas: Record<string, Words> = Object.fromEntries(
  await Promise.all(
    readdirSync(folder)
      .filter(file => file.endsWith('.ts'))
      .sort()
      .map(async file => [file, ((await import(pathToFileURL(folder + file).href)) as { default: Words }).default] as const),
  ),
);

/** The hosted list. The app shows a bare key when a language has no text, so Malay falls back to English here. */
export const wordsList: Word[] = Object.values(areas).flatMap(words =>
  Object.entries(words).map(([word, [english, hindi, malay]]) => ({
    word,
    variants: [
      { language: 'en', value: english },
      { language: 'hi', value: hindi },
      { language: 'ms', value: malay ?? english },
    ],
  })),
);
