import { createServer } from 'node:net';

/** Whether the port is free, over both IPv4 and IPv6. */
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

/** Sets `PORT` to the wanted port, or to the next free one. */
export async function setFreePort() {
  const wanted = Number(process.env['PORT'] || 4300);
  let port = wanted;
  while (!(await isFree(port))) port++;
  if (port !== wanted) console.log(`Port ${wanted} is taken, so this is port ${port}.`);
  process.env['PORT'] = String(port);
}
