import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));

export default defineConfig({
  resolve: { alias: { '@app': here('./src/app'), '@env': here('./src/environments/environment.ts') } },
  test: {
    include: ['platform/**/*.test.ts'],
    // This starts a platform for each test file. Loading its code takes longer than most tests, so the files share the code,
    // except for these two, which know the platform under test.
    setupFiles: ['platform/test-platform.ts', 'platform/money/test-payer.ts'],
    isolate: false,
    // On a busy machine the platform takes long to start.
    hookTimeout: 60_000,
    testTimeout: 20_000,
  },
});
