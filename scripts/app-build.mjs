import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { join, relative } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';
import { filesIn, root, tool } from './run.mjs';

/** The log of "npm run dev": first its process id, then the output of the build. */
export const DEV_LOG = join(root, 'dist/dev.log');

/** A hash of all files that the build depends on. */
function fingerprint() {
  const hash = createHash('sha256');
  const others = [
    'angular.json',
    'package-lock.json',
    'tsconfig.json',
    'tsconfig.app.json',
    'scripts/app-build.mjs',
    'scripts/join-parts.mjs',
  ];
  for (const file of [...others.map(f => join(root, f)), ...filesIn('src').filter(f => !f.endsWith('.spec.ts'))])
    hash.update(relative(root, file)).update(readFileSync(file));
  return hash.digest('hex');
}

/** Builds the app, or another configuration if the arguments name one. */
export const build = (...args) => tool('ng', ['build', '--progress=false', ...args]);

/** Removes the build's list of files and sizes, hundreds of lines that would hide an error. */
export const withoutSizes = output => output.replace(/.*(Initial|Lazy) chunk files[^]*?(?=Application bundle)/g, '');

/** Writes a compressed copy next to each text file of the app, which servers can send instead. */
async function compress(folder) {
  const texts = filesIn(folder).filter(file => /\.(js|css|html|svg|json)$/.test(file));
  // The best level takes ten times as long for a few percent.
  const params = { [constants.BROTLI_PARAM_QUALITY]: 9 };
  await Promise.all(texts.map(async file => writeFile(`${file}.br`, await promisify(brotliCompress)(readFileSync(file), { params }))));
}

export async function buildAndCompress(...args) {
  const result = await build(...args);
  if (result.code) return result;
  // Imported only here, because it needs packages that may just have been installed.
  const { joinParts } = await import('./join-parts.mjs');
  await joinParts(join(root, 'dist/app'));
  await compress('dist/app');
  return result;
}

/**
 * Builds the app for the local platform if its sources have changed since the last build.
 * The mark that says so is in the output folder, so a build for users removes it.
 * @returns {Promise<{ code: number, output: string }>}
 */
export async function buildApp(log = console.log) {
  const mark = join(root, 'dist/app/.built');
  const now = fingerprint();
  if (existsSync(mark) && readFileSync(mark, 'utf8') === now) return { code: 0, output: '' };
  log('Building the app …');
  const result = await buildAndCompress();
  if (!result.code) writeFileSync(mark, now);
  return result;
}
