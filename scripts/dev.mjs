/** npm run dev: the app at its usual address, where each change of it, its words or the platform is there seconds later. */
import { prepare, tool } from './lib.mjs';

await prepare();
const watch = (...args) => tool('tsx', ['watch', '--clear-screen=false', ...args], { show: true, env: { APP: 'dist/dev/browser' } });
await Promise.all([
  tool('ng', ['build', '--configuration=development', '--watch', '--output-path=dist/dev'], { show: true }),
  watch('scripts/words.mjs'),
  watch('platform/main.ts'),
]);
