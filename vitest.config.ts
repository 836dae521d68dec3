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
    environment: 'jsdom',
    include: ['src/**/*.spec.ts', 'stand-in/**/*.spec.ts'],
    setupFiles: ['./tools/unit-setup.ts'],
  },
});
