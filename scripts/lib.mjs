import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { createServer } from 'node:net';
import { delimiter, join, relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';
import { writeWords } from './words.mjs';

export const root = fileURLToPath(new URL('..', import.meta.url));
/** The log of "npm run dev": first its process id, then the output of the build. */
export const DEV_LOG = join(root, 'dist/dev.log');
const json = file => JSON.parse(readFileSync(join(root, file), 'utf8'));

/** Prints the error message and exits. */
export function stop(message) {
  console.error(message);
  process.exit(1);
}

/**
 * Runs a program and returns its exit code and its output. `show` prints the output directly instead, `hear` receives it in chunks.
 * @param {string} program
 * @param {string[]} args
 * @param {{ show?: boolean, hear?: (text: string) => void, env?: Record<string, string | undefined>, shell?: boolean }} [options]
 * @returns {Promise<{ code: number, output: string }>}
 */
export function run(program, args, { show = false, hear, env = {}, shell = false } = {}) {
  return new Promise(done => {
    const child = spawn(program, args, {
      cwd: root,
      shell,
      env: { ...process.env, ...(process.stdout.isTTY ? { FORCE_COLOR: '1' } : { NO_COLOR: '1' }), ...env },
      stdio: ['ignore', show ? 'inherit' : 'pipe', show ? 'inherit' : 'pipe'],
    });
    let output = '';
    hear ??= text => (output += text);
    for (const stream of [child.stdout, child.stderr]) stream?.setEncoding('utf8').on('data', hear);
    child.on('error', error => done({ code: 1, output: String(error) }));
    child.on('close', code => done({ code: code ?? 1, output }));
  });
}

const PACKAGE_OF = {
  ng: '@angular/cli',
  ngc: '@angular/compiler-cli',
  tsc: 'typescript',
  playwright: '@playwright/test',
  cap: '@capacitor/cli',
};

/** Runs the command of an installed package ("ng", "eslint"), without a shell, so it works on every system. */
export function tool(name, args, options) {
  const folder = join('node_modules', PACKAGE_OF[name] ?? name);
  const { bin } = json(join(folder, 'package.json'));
  return run(process.execPath, [join(root, folder, typeof bin === 'string' ? bin : bin[name]), ...args], options);
}

/** Whether all packages of the lock file are installed. Optional ones may be missing, since some are for other systems. */
function isInstalled() {
  if (!existsSync(join(root, 'node_modules/.package-lock.json'))) return false;
  const there = json('node_modules/.package-lock.json').packages;
  return Object.entries(json('package-lock.json').packages).every(
    ([path, asked]) => !path || asked.optional || (there[path]?.version === asked.version && existsSync(join(root, path))),
  );
}

/** Every command starts with this. It ensures the right Node.js, installs missing packages and writes the words for the app. */
export async function prepare() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 26 && !(major === 24 && minor >= 15)) process.exit(await withNewerNode());
  if (!isInstalled()) await install();
  await writeWords();
}

/** Runs the same command again with a newer Node.js, which npm downloads once, and returns its exit code. */
async function withNewerNode() {
  console.log(`This is Node.js ${process.versions.node}. The app needs 24.15, 26 or newer, so npm lends it one …`);
  const args = ['exec', '--yes', '--package=node@24', '--', 'node', ...process.argv.slice(1)];
  const child = spawn('npm', args, { stdio: 'inherit', shell: process.platform === 'win32' });
  return new Promise(done => child.on('close', code => done(code ?? 1)));
}

async function install() {
  console.log('Installing packages …');
  const args = ['ci', '--no-audit', '--no-fund', '--loglevel=error'];
  const npm = process.env['npm_execpath'];
  const { code, output } = npm?.endsWith('.js')
    ? await run(process.execPath, [npm, ...args])
    : await run('npm', args, { shell: process.platform === 'win32' });
  if (code) stop(`${output}\nThe packages could not be installed.`);
}

export function filesIn(folder) {
  return readdirSync(join(root, folder), { withFileTypes: true, recursive: true })
    .filter(f => f.isFile())
    .map(f => join(f.parentPath, f.name))
    .sort();
}

/** A hash of all files that the build depends on. */
function fingerprint() {
  const hash = createHash('sha256');
  const others = ['angular.json', 'package-lock.json', 'tsconfig.json', 'tsconfig.app.json', 'scripts/lib.mjs', 'scripts/join-parts.mjs'];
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

/** Builds the app, joins its files and compresses them. */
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
 * The mark that says so is in the output folder, so any other build removes it.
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

/** The browser that `CHROMIUM` names, else the first of these on the PATH. */
export function findBrowser() {
  if (process.env['CHROMIUM']) return process.env['CHROMIUM'];
  // The headless shell has no window to render, so a test costs half as much as in the others.
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe'];
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return names.flatMap(name => folders.map(folder => join(folder, name))).find(file => existsSync(file));
}

/** Whether the port is free, over both IPv4 and IPv6. */
async function isFree(port) {
  for (const host of ['127.0.0.1', '::1']) {
    const taken = await new Promise(done => {
      const probe = createServer();
      probe.once('error', error => done(error.code === 'EADDRINUSE' || error.code === 'EACCES'));
      probe.listen(port, host, () => probe.close(() => done(false)));
    });
    if (taken) return false;
  }
  return true;
}

/** Sets `PORT` to the wanted port, or to the next free one. */
export async function setFreePort() {
  const wanted = Number(process.env['PORT'] || 4300);
  let port = wanted;
  while (!(await isFree(port))) port++;
  if (port !== wanted) console.log(`Port ${wanted} is taken, so this is port ${port}.`);
  process.env['PORT'] = String(port);
}
