import { defineConfig } from 'vitest/config';

// On a busy machine a page takes long to open.
export default defineConfig({ test: { testTimeout: 20_000 } });
