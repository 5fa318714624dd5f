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
/** The process id of "npm run dev", then what its builder says. */
export const DEV_LOG = join(root, 'dist/dev.log');
const json = file => JSON.parse(readFileSync(join(root, file), 'utf8'));

/** Says in one sentence what is wrong, and ends. */
export function stop(message) {
  console.error(message);
  process.exit(1);
}

/**
 * Runs a program and answers its exit code and what it printed. `show` prints it at once instead, `hear` gets it piece by piece.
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

/** Whether all that the lock file asks for is installed. Optional packages may be missing: some are for other systems. */
function isInstalled() {
  if (!existsSync(join(root, 'node_modules/.package-lock.json'))) return false;
  const there = json('node_modules/.package-lock.json').packages;
  return Object.entries(json('package-lock.json').packages).every(
    ([path, asked]) => !path || asked.optional || (there[path]?.version === asked.version && existsSync(join(root, path))),
  );
}

/** Every command begins with this: the right Node.js, all packages, and the words as the app loads them. */
export async function prepare() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 26 && !(major === 24 && minor >= 15)) process.exit(await withNewerNode());
  if (!isInstalled()) await install();
  await writeWords();
}

/** Runs the same command with a Node.js that npm fetches once, and answers its exit code. */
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

/** One short text that changes whenever anything changes that the build is made of. */
function fingerprint() {
  const hash = createHash('sha256');
  const settings = ['angular.json', 'package-lock.json', 'tsconfig.json', 'tsconfig.app.json'].map(f => join(root, f));
  for (const file of [...settings, ...filesIn('src').filter(f => !f.endsWith('.spec.ts'))])
    hash.update(relative(root, file)).update(readFileSync(file));
  return hash.digest('hex');
}

/** Builds the app, or what the arguments name in its place. */
export const build = (...args) => tool('ng', ['build', '--progress=false', ...args]);

/** A build lists hundreds of files with their sizes, in which a failure would drown. */
export const withoutSizes = output => output.replace(/.*(Initial|Lazy) chunk files[^]*?(?=Application bundle)/g, '');

/** Lays a compressed copy beside each text file of the app, for servers to send in its place. */
async function compress(folder) {
  const texts = filesIn(folder).filter(file => /\.(js|css|html|svg|json)$/.test(file));
  // The best level takes ten times as long for a few percent.
  const params = { [constants.BROTLI_PARAM_QUALITY]: 9 };
  await Promise.all(texts.map(async file => writeFile(`${file}.br`, await promisify(brotliCompress)(readFileSync(file), { params }))));
}

/** Builds the app as phones load it. */
export async function buildWhole(...args) {
  const result = await build(...args);
  if (result.code) return result;
  // It needs packages, which may just have been installed.
  const { joinParts } = await import('./join-parts.mjs');
  await joinParts(join(root, 'dist/app'));
  await compress('dist/app');
  return result;
}

/**
 * Builds the app for the local platform when its sources have changed since the last time.
 * The mark lies inside the output, so any other build takes it away.
 * @returns {Promise<{ code: number, output: string }>}
 */
export async function buildApp(say = console.log) {
  const mark = join(root, 'dist/app/.built');
  const now = fingerprint();
  if (existsSync(mark) && readFileSync(mark, 'utf8') === now) return { code: 0, output: '' };
  say('Building the app …');
  const result = await buildWhole();
  if (!result.code) writeFileSync(mark, now);
  return result;
}

/** Chromium as the setting CHROMIUM names it, else the first of them on the PATH. */
export function findBrowser() {
  if (process.env['CHROMIUM']) return process.env['CHROMIUM'];
  // The first one has no window to draw, so a test costs half of what it costs in the others.
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe'];
  const folders = (process.env['PATH'] ?? '').split(delimiter);
  return names.flatMap(name => folders.map(folder => join(folder, name))).find(file => existsSync(file));
}

/** Whether nothing answers on this port, by either name of this machine. */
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

/** Sets PORT to itself, or to the next one that is free. */
export async function findPort() {
  const wanted = Number(process.env['PORT'] || 4300);
  let port = wanted;
  while (!(await isFree(port))) port++;
  if (port !== wanted) console.log(`Port ${wanted} is taken, so this is port ${port}.`);
  process.env['PORT'] = String(port);
}
