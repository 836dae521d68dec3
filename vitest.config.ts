import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url));

export default defineConfig({
  resolve: {
    alias: {
      '@core': folder('./src/app/core'),
      '@shared': folder('./src/app/shared'),
      '@forms': folder('./src/app/forms'),
      '@lists': folder('./src/app/lists'),
      '@lookups': folder('./src/app/lookups'),
      '@layout': folder('./src/app/layout'),
      '@i18n': folder('./src/assets/i18n'),
    },
  },
  test: {
    // Only a test that hangs meets this, also on a machine that is busy with other things.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    setupFiles: ['./tools/today.ts'],
    projects: [
      {
        extends: true,
        test: {
          name: 'portal',
          environment: 'jsdom',
          include: ['src/**/*.spec.ts'],
          setupFiles: ['./tools/unit-setup.ts'],
          // Each file has a context of its own, but the page's simulation is loaded once a process, not once a file.
          pool: 'vmForks',
          vmMemoryLimit: '1GB',
        },
      },
      { extends: true, test: { name: 'stand-in', include: ['stand-in/**/*.spec.ts'] } },
    ],
  },
});
