/**
 * Writes the texts of `src/words` as the app loads them: a file for each language with what its first pages say, and one
 * with all else. Every command does it, and so does the installation; nobody runs it by hand.
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath, pathToFileURL } from 'node:url';

const folder = fileURLToPath(new URL('../src/words/built/', import.meta.url));
/** Whose texts are there before any page shows: the ways in, and what every page has. */
export const FIRST = ['core', 'sign-in', 'start', 'ui'];

export async function writeWords() {
  const { tsImport } = await import('tsx/esm/api');
  const { wordFiles, LANGUAGES } = await tsImport('../platform/words.ts', import.meta.url);
  mkdirSync(folder, { recursive: true });
  LANGUAGES.forEach((language, place) => {
    const texts = { first: {}, rest: {} };
    for (const [file, words] of Object.entries(wordFiles))
      for (const [key, variants] of Object.entries(words))
        // What has no text yet in a language is better read in English than as a key.
        texts[FIRST.includes(file.replace('.ts', '')) ? 'first' : 'rest'][key] = variants[place] || variants[0];
    for (const part of ['first', 'rest']) {
      const file = join(folder, `${language}-${part}.json`);
      const text = JSON.stringify(texts[part]);
      // A build that watches begins anew with every file that is written.
      if (!existsSync(file) || readFileSync(file, 'utf8') !== text) writeFileSync(file, text);
    }
  });
}

if (process.argv[1] && pathToFileURL(process.argv[1]).href === import.meta.url) await writeWords();
