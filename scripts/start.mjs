import { buildApp, findPort, prepare, root, stop } from './lib.mjs';

await prepare();
const { code, output } = await buildApp();
if (code) stop(output);

await findPort();
process.chdir(root);
const { register } = await import('tsx/esm/api');
register();
await import('../platform/main.ts');
