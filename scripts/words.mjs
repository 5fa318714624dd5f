/**
 * Writes the texts of `src/words` in the form that the app loads: for each language one file with the texts of the first pages, and one
 * with the rest.
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';

const folder = fileURLToPath(new URL('../src/words/built/', import.meta.url));
/** The files whose texts load before any page shows: those of the sign-in, and those that all pages share. */
export const FIRST = ['core', 'sign-in', 'start', 'ui'];

export async function writeWords() {
  const { tsImport } = await import('tsx/esm/api');
  const { wordFiles, LANGUAGE_CODES } = await tsImport('../platform/words.ts', import.meta.url);
  mkdirSync(folder, { recursive: true });
  LANGUAGE_CODES.forEach((language, column) => {
    const texts = { first: {}, rest: {} };
    for (const [file, words] of Object.entries(wordFiles))
      for (const [key, variants] of Object.entries(words))
        // A text that has no translation yet shows in English, not as its key.
        texts[FIRST.includes(file.replace('.ts', '')) ? 'first' : 'rest'][key] = variants[column] || variants[0];
    for (const part of ['first', 'rest']) {
      const file = join(folder, `${language}-${part}.json`);
      const text = JSON.stringify(texts[part]);
      // Every written file triggers a new build in watch mode, so unchanged files are skipped.
      if (!existsSync(file) || readFileSync(file, 'utf8') !== text) writeFileSync(file, text);
    }
  });
}

if (process.argv[1] && pathToFileURL(process.argv[1]).href === import.meta.url) await writeWords();
