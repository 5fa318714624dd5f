import { createServer } from 'node:net';
import { buildApp, prepare, root, stop } from './lib.mjs';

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

await prepare();
const { code, output } = await buildApp();
if (code) stop(output);

const wanted = Number(process.env['PORT'] || 4300);
let port = wanted;
while (!(await isFree(port))) port++;
if (port !== wanted) console.log(`Port ${wanted} is taken, so this is port ${port}.`);

process.env['PORT'] = String(port);
process.chdir(root);
const { register } = await import('tsx/esm/api');
register();
await import('../platform/main.ts');
