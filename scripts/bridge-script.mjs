import { root } from './prepare.mjs';

/** A script for the page that offers `desktopApi` before the page's own scripts run. */
export async function bridgeScript(settings) {
  const { build } = await import('esbuild');
  const result = await build({
    absWorkingDir: root,
    entryPoints: ['e2e/harness/page-bridge.ts'],
    define: { pageBridgeSettings: JSON.stringify(settings) },
    bundle: true,
    write: false,
    format: 'iife',
  });
  return result.outputFiles[0].text;
}
