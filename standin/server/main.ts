import { parseArgs } from 'node:util';
import { startServer } from './server';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '0' },
    https: { type: 'boolean', default: false },
    seed: { type: 'string' },
    /** A moment (seconds) at which the world stands still. */
    freeze: { type: 'string' },
    /** So many times the sample machines; 41 make 10,000 hosts. */
    times: { type: 'string' },
    'administrator-key': { type: 'string' },
    'operator-key': { type: 'string' },
    /** Ends with whoever holds the other end of its input, however that one ends. */
    tied: { type: 'boolean', default: false },
  },
});

const administrator = values['administrator-key'];
const operator = values['operator-key'];
const server = await startServer({
  port: Number(values.port),
  https: values.https,
  ...(values.seed === undefined ? {} : { seed: values.seed }),
  ...(values.freeze === undefined ? {} : { frozenAt: Number(values.freeze) }),
  ...(values.times === undefined ? {} : { times: Number(values.times) }),
  ...(administrator && operator ? { keys: [administrator, operator] } : {}),
});
const { address, keys, controlToken, fingerprint } = server;
process.stdout.write(`${JSON.stringify({ address, keys, controlToken, fingerprint })}\n`);

if (values.tied) process.stdin.once('end', () => process.exit()).resume();
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => {
    void server.close().then(() => process.exit(0));
  });
}
