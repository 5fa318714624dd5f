import { spawn } from 'node:child_process';
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = fileURLToPath(new URL('..', import.meta.url));
export const readJson = file => JSON.parse(readFileSync(join(root, file), 'utf8'));

export function filesIn(folder) {
  return readdirSync(join(root, folder), { withFileTypes: true, recursive: true })
    .filter(f => f.isFile())
    .map(f => join(f.parentPath, f.name))
    .sort();
}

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
  const { bin } = readJson(join(folder, 'package.json'));
  return run(process.execPath, [join(root, folder, typeof bin === 'string' ? bin : bin[name]), ...args], options);
}
