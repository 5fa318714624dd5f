/**
 * npm run dev: serves the app at its usual address, and rebuilds it within seconds after a change of the app, its words or the platform.
 */
import { appendFileSync, existsSync, mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { DEV_LOG, withoutSizes } from './app-build.mjs';
import { setFreePort } from './free-port.mjs';
import { prepare } from './install.mjs';
import { root, tool } from './run.mjs';

const APP = 'dist/dev/browser';
// With a fixed key for its tokens, browsers stay signed in when the platform restarts.
const SEAL = String(process.pid);
const show = (name, ...args) => tool(name, args, { show: true, env: { APP, SEAL } });

function logBuild(text) {
  const output = withoutSizes(text);
  process.stdout.write(output);
  appendFileSync(DEV_LOG, output);
}

await prepare();
await setFreePort();
rmSync(join(root, 'dist/dev'), { recursive: true, force: true });
mkdirSync(join(root, 'dist'), { recursive: true });
writeFileSync(DEV_LOG, `${process.pid}\n`);
void tool('ng', ['build', '--configuration=development', '--watch', '--output-path=dist/dev'], { hear: logBuild });
while (!existsSync(join(root, APP, 'index.html'))) await setTimeout(300);
await Promise.all([
  show('tsx', 'watch', '--clear-screen=false', 'scripts/words.mjs'),
  show('tsx', 'watch', '--clear-screen=false', 'platform/main.ts'),
  show('tsc', '-p', 'tsconfig.platform.json', '--watch', '--preserveWatchOutput'),
]);
