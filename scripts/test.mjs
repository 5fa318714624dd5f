/**
 * npm test                          everything
 * npm test -- unit lint             only these kinds: lint, types, checks, unit, platform, browser
 * npm test -- e2e/start.spec.ts     only this file or folder, whatever its kind
 * npm test -- e2e/orders -g port    of these only the tests with this in their name
 * npm test -- --dev browser         tests what "npm run dev" has built, without another build
 * npm test -- --look browser        also saves a picture of each screen that a test looks at, in dist/looks
 * npm test -- --phone ios browser   runs the app as inside its shell on an iPhone, or on an Android ("android")
 * npm test -- --late browser        delays every response, as on a slow connection; WORKERS=1 or 8 tries an idle or a busy machine
 */
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { join, posix } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { pathToFileURL } from 'node:url';
import { parseArgs } from 'node:util';
import { buildApp, DEV_LOG, withoutSizes } from './app-build.mjs';
import { findBrowser } from './browser.mjs';
import { prepare } from './install.mjs';
import { filesIn, root, run, stop, tool } from './run.mjs';

const KINDS = ['lint', 'types', 'checks', 'unit', 'platform', 'browser'];
const OPTIONS = {
  look: { type: 'boolean' },
  late: { type: 'boolean' },
  dev: { type: 'boolean' },
  phone: { type: 'string' },
  grep: { type: 'string', short: 'g' },
};
const { values, positionals } = readArguments();
const { look, late, dev, phone, grep: title } = values;
if (phone !== undefined && !['android', 'ios'].includes(phone)) stop('Which phone? --phone android or --phone ios.');
const KIND_OF_FOLDER = { e2e: 'browser', src: 'unit', platform: 'platform' };
const kindOf = file => KIND_OF_FOLDER[file.split(/[/\\]/)[0]];

// Each argument is a kind of tests, or a file or folder with tests. Without any, all kinds run.
const targets = positionals.map(name => posix.normalize(name));
const namedKinds = targets.filter(target => KINDS.includes(target));
const files = targets.filter(target => !KINDS.includes(target) && kindOf(target) && existsSync(join(root, target)));
const unknown = targets.find(target => !files.includes(target) && !namedKinds.includes(target));
if (unknown) stop(`"${unknown}" is no file or folder with tests, nor one of: ${KINDS.join(', ')}.`);
const filesOf = kind => files.filter(file => kindOf(file) === kind);
const chosen = targets.length ? KINDS.filter(kind => namedKinds.includes(kind) || filesOf(kind).length) : KINDS;

const reports = join(root, 'dist/reports');
const total = { passed: 0, failed: 0 };

function readArguments() {
  try {
    return parseArgs({ allowPositionals: true, options: OPTIONS });
  } catch (error) {
    return stop(error.message);
  }
}

/** Adds up and prints the results of one kind: a single line after a success, the whole output after a failure. */
function report(name, passed, failed, output, since) {
  total.passed += passed;
  total.failed += failed;
  const seconds = ((Date.now() - since) / 1000).toFixed(0);
  console.log(`${failed ? '✗' : '✓'} ${name}: ${passed} passed${failed ? `, ${failed} failed` : ''} (${seconds} s)`);
  if (failed) console.log(withoutSizes(output).trim() + '\n');
}

async function runCheck(name, work) {
  const since = Date.now();
  const { code, output } = await work();
  report(name, code ? 0 : 1, code ? 1 : 0, output, since);
  return !code;
}

/** Runs a test tool that writes its results to a file. A tool that crashes counts as one failure. */
async function runTests(name, countResults, work) {
  const since = Date.now();
  const file = join(reports, `${name.replace(/ /g, '-')}.json`);
  rmSync(file, { force: true });
  const { code, output } = await work(file);
  const { passed, failed } = existsSync(file) ? countResults(JSON.parse(readFileSync(file, 'utf8'))) : { passed: 0, failed: 0 };
  report(name, passed, code && !failed ? 1 : failed, output, since);
}

// What the test tools write into their files. A test file that could not even start counts as a failed test.
const countVitest = ({ numPassedTests, numFailedTests, testResults }) => ({
  passed: numPassedTests,
  failed: numFailedTests + testResults.filter(file => file.status === 'failed' && !file.assertionResults.length).length,
});
const countPlaywright = ({ stats }) => ({ passed: stats.expected, failed: stats.unexpected + stats.flaky });

const runners = {
  async lint() {
    await runCheck('lint', () => tool('eslint', ['.', '--cache', '--cache-location', '.angular/eslint', '--max-warnings=0']));
    await runCheck('format', () => tool('prettier', ['--check', '.', '--log-level=warn', '--cache', '--cache-location=.angular/prettier']));
  },
  async types() {
    await runCheck('types', () => tool('tsc', ['-p', 'tsconfig.platform.json']));
    // The unit tests and the browser tests build the app, which also checks its types and templates.
    if (!has('unit') && !has('browser')) await runCheck('types of the app', () => tool('ngc', ['-p', 'tsconfig.app.json', '--noEmit']));
  },
  async checks() {
    const { register } = await import('tsx/esm/api');
    register();
    for (const file of filesIn('scripts/checks')) {
      const { name, check } = await import(pathToFileURL(file).href);
      await runCheck(name, async () => {
        const faults = await check();
        return { code: faults.length, output: faults.join('\n') };
      });
    }
  },
  unit: () =>
    runTests('unit tests', countVitest, file =>
      tool('ng', [
        'test',
        '--watch=false',
        '--progress=false',
        '--reporters=json',
        '--reporters=dot',
        `--output-file=${file}`,
        ...filesOf('unit').map(f => `--include=${f}`),
        ...(title ? [`--filter=${title}`] : []),
      ]),
    ),
  platform: () =>
    runTests('platform tests', countVitest, file =>
      tool('vitest', [
        'run',
        '--config=vitest.platform.config.ts',
        '--reporter=dot',
        '--reporter=json',
        `--outputFile.json=${file}`,
        ...filesOf('platform'),
        ...(title ? ['-t', title] : []),
      ]),
    ),
  async browser() {
    if (!(await runCheck('build', dev ? lastBuild : buildApp))) return;
    await runTests('browser tests', countPlaywright, file =>
      tool('playwright', ['test', '--reporter=dot,json', ...filesOf('browser'), ...(title ? ['-g', title] : [])], {
        env: {
          PLAYWRIGHT_JSON_OUTPUT_FILE: file,
          LOOK: look ? '1' : undefined,
          PHONE: phone,
          LATE: late ? '700' : process.env['LATE'],
          APP: dev ? 'dist/dev/browser' : undefined,
        },
      }),
    );
  },
};

/**
 * The result of the last build by "npm run dev". It notices changes with a delay, so this waits until its log has stopped growing.
 */
async function lastBuild() {
  for (let before; ; await setTimeout(700)) {
    const log = existsSync(DEV_LOG) ? readFileSync(DEV_LOG, 'utf8') : '';
    if (!isRunning(parseInt(log))) return { code: 1, output: '"npm run dev" has to run beside this.' };
    const output = log.split(/[Bb]uilding\.\.\./).at(-1);
    const [, result] = /bundle generation (complete|failed)/.exec(output) ?? [];
    if (result && log === before) return { code: result === 'failed' ? 1 : 0, output };
    before = log;
  }
}

function isRunning(pid) {
  try {
    return process.kill(pid, 0);
  } catch {
    return false;
  }
}

/**
 * The browser tests need a Chromium, preferably a headless one. Only on Debian is this known to be a plain package, so others install it
 * themselves.
 */
async function ensureBrowser() {
  if (findBrowser()?.endsWith('headless-shell') || process.env['CHROMIUM']) return;
  const system = existsSync('/etc/os-release') ? readFileSync('/etc/os-release', 'utf8') : '';
  if (/^ID=debian$/m.test(system) && process.getuid?.() === 0) {
    console.log('Installing Chromium …');
    const { code, output } = await run(
      'sh',
      [
        '-c',
        'apt-get update -q && (apt-get install -qy --no-install-recommends chromium-headless-shell || apt-get install -qy --no-install-recommends chromium)',
      ],
      {
        env: { DEBIAN_FRONTEND: 'noninteractive' },
      },
    );
    if (code) console.error(output);
  }
  if (findBrowser()) return;
  stop('The browser tests need Chromium: install it so that "chromium" or "google-chrome" is on the PATH, or name its file in CHROMIUM.');
}

await prepare();
if (chosen.includes('browser')) await ensureBrowser();
mkdirSync(reports, { recursive: true });

const has = kind => chosen.includes(kind);
async function runInTurn(...kinds) {
  for (const kind of kinds) if (has(kind)) await runners[kind]();
}
// Most kinds keep only one processor core busy, so they run in parallel.
await Promise.all([runInTurn('browser'), runInTurn('unit', 'platform'), runInTurn('types', 'checks'), runInTurn('lint')]);

console.log(`${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed ? 1 : 0;
