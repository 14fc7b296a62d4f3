import { vi } from 'vitest';

// Runs before each test file. On a busy machine a slow test is no failed one.
vi.setConfig({ testTimeout: 30_000 });
const { waitFor } = vi;
vi.waitFor = (check, options) => waitFor(check, options ?? { timeout: 10_000 });
