import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { readJson, root, run, stop } from './run.mjs';
import { writeWords } from './words.mjs';

/** Whether all packages of the lock file are installed. Optional ones may be missing, since some are for other systems. */
function isInstalled() {
  if (!existsSync(join(root, 'node_modules/.package-lock.json'))) return false;
  const installed = readJson('node_modules/.package-lock.json').packages;
  // The entry without a path is this project itself.
  return Object.entries(readJson('package-lock.json').packages).every(
    ([path, wanted]) => !path || wanted.optional || (installed[path]?.version === wanted.version && existsSync(join(root, path))),
  );
}

/** Ensures the right Node.js, installs missing packages and writes the words for the app. */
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
