import { defineConfig } from 'vitest/config';

// The front end has a runner of its own (`ng test`); this one runs everything that lives on Node.js.
export default defineConfig({
  test: {
    include: ['{src,standin,scripts,packaging,static}/**/*.spec.ts'],
    environment: 'node',
    // on a busy machine a slow test is no failed one
    testTimeout: 30_000,
  },
});
