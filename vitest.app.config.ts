import { defineConfig } from 'vitest/config';

// Node.js has a local storage of its own, which would stand in the place of the test page's.
const hasStorage = process.allowedNodeEnvironmentFlags.has('--no-experimental-webstorage');

export default defineConfig({
  test: {
    execArgv: hasStorage ? ['--no-experimental-webstorage'] : [],
    // On a busy machine a page takes long to open.
    testTimeout: 20_000,
    // What passes has nothing to say.
    silent: 'passed-only',
  },
});
