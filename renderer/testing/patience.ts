import { vi } from 'vitest';

const settings = (globalThis as { process?: { env: Readonly<Record<string, string>> } }).process?.env;

// Runs before each test file. On a busy machine a slow test is no failed one, and thousands of random orders take their time.
vi.setConfig({ testTimeout: settings?.['ORDERS'] ? 3_600_000 : 30_000 });
const { waitFor } = vi;
vi.waitFor = (check, options) => waitFor(check, options ?? { timeout: 10_000 });
