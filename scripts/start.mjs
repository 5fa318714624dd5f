/** npm start: builds the app if it has changed, and serves it together with the local platform. */
import { buildApp } from './app-build.mjs';
import { setFreePort } from './free-port.mjs';
import { prepare } from './install.mjs';
import { root, stop } from './run.mjs';

await prepare();
const { code, output } = await buildApp();
if (code) stop(output);

await setFreePort();
process.chdir(root);
const { register } = await import('tsx/esm/api');
register();
await import('../platform/main.ts');
