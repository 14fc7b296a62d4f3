import { flipFuses, FuseV1Options, getCurrentFuseWire, type FuseConfig } from '@electron/fuses';
import { Arch } from 'electron-builder';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import afterPack, { fusesFor } from './after-pack.mjs';

/** How the runtime's executable marks the place of its fuses: version 1, eight of them, all as they are delivered. */
const executable = 'dL7pKGdnNz796PbbjQWNKmHXBZaB9tsX\u0001\u000810110001';

it('packs a client that can’t be used to run other code, behind the Linux launcher', async () => {
  const appOutDir = mkdtempSync(join(tmpdir(), 'package-'));
  writeFileSync(join(appOutDir, 'client'), executable);
  const packager = {
    executableName: 'client',
    addElectronFuses: (_context: unknown, fuses: FuseConfig) => flipFuses(join(appOutDir, 'client'), fuses),
  };
  await afterPack({ electronPlatformName: 'linux', arch: Arch.x64, appOutDir, packager });

  const fuses = await getCurrentFuseWire(join(appOutDir, 'client-bin'));
  const isOn = (name: FuseV1Options) => String.fromCharCode(fuses[name] ?? 0) === '1';
  expect(isOn(FuseV1Options.RunAsNode)).toBe(false);
  expect(isOn(FuseV1Options.EnableNodeOptionsEnvironmentVariable)).toBe(false);
  expect(isOn(FuseV1Options.OnlyLoadAppFromAsar)).toBe(true);
  // The front end's own page needs it
  expect(isOn(FuseV1Options.GrantFileProtocolExtraPrivileges)).toBe(true);
  expect(readFileSync(join(appOutDir, 'client'), 'utf8')).toMatch(/^#!\/bin\/sh/);
  rmSync(appOutDir, { recursive: true });
});

it.each([
  [true, 'darwin', Arch.arm64],
  [true, 'darwin', Arch.universal],
  [false, 'darwin', Arch.x64],
  [false, 'linux', Arch.arm64],
])('signs again: %s, for %s on architecture %i', (expected, electronPlatformName, arch) => {
  expect(fusesFor({ electronPlatformName, arch }).resetAdHocDarwinSignature).toBe(expected);
});
