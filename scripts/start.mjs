import { buildApp, setFreePort, prepare, root, stop } from './lib.mjs';

await prepare();
const { code, output } = await buildApp();
if (code) stop(output);

await setFreePort();
process.chdir(root);
const { register } = await import('tsx/esm/api');
register();
await import('../platform/main.ts');
