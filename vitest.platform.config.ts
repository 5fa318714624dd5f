import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));

export default defineConfig({
  resolve: { alias: { '@app': here('./src/app'), '@env': here('./src/environments/environment.ts') } },
  test: {
    include: ['platform/**/*.test.ts', 'scripts/**/*.test.ts'],
    // Each file has the platform that this one starts. To load its code takes longer than most tests, so files share that.
    setupFiles: ['platform/test-platform.ts'],
    isolate: false,
    passWithNoTests: true,
    // On a busy machine the platform takes long to start.
    hookTimeout: 60_000,
    testTimeout: 20_000,
  },
});
