/** npm run dev: the app at its usual address, where each change of it, its words or the platform is there seconds later. */
import { existsSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { prepare, root, tool } from './lib.mjs';

const APP = 'dist/dev/browser';
// Browsers stay signed in while the platform starts anew.
const SEAL = String(process.pid);
const show = (name, ...args) => tool(name, args, { show: true, env: { APP, SEAL } });

await prepare();
rmSync(join(root, 'dist/dev'), { recursive: true, force: true });
void show('ng', 'build', '--configuration=development', '--watch', '--output-path=dist/dev');
while (!existsSync(join(root, APP, 'index.html'))) await setTimeout(300);
await Promise.all([
  show('tsx', 'watch', '--clear-screen=false', 'scripts/words.mjs'),
  show('tsx', 'watch', '--clear-screen=false', 'platform/main.ts'),
  show('tsc', '-p', 'tsconfig.platform.json', '--watch', '--preserveWatchOutput'),
]);
