import { registerHooks } from 'node:module';

// `node --import …/desktop-register.mjs dist/main.mjs` runs the host without the real runtime's binary
const standin = new URL('./desktop.mjs', import.meta.url).href;

registerHooks({
  resolve: (name, context, next) => (name === 'electron' ? { url: standin, shortCircuit: true } : next(name, context)),
});
