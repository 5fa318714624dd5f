import { defineConfig } from 'vitest/config';

// Newer versions of Node.js have a `localStorage` of their own, which would replace that of the test page.
const hasStorage = process.allowedNodeEnvironmentFlags.has('--no-experimental-webstorage');

export default defineConfig({
  test: {
    execArgv: hasStorage ? ['--no-experimental-webstorage'] : [],
    // On a busy machine a page takes long to open.
    testTimeout: 20_000,
    // Hides the output of tests that pass.
    silent: 'passed-only',
  },
});
