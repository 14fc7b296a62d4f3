import { FuseV1Options, FuseVersion } from '@electron/fuses';
import { Arch } from 'electron-builder';
import writeLauncher from './linux/write-launcher.mjs';

/**
 * What the runtime offers developers and an installed client doesn't need: anybody could use the client's name and rights
 * to run code of their own. The front end is loaded from disk, so the privileges of such pages stay.
 *
 * Apple's own processors start nothing whose signature is broken, and changing the fuses breaks it. Without a certificate
 * nobody signs the package later, so it is signed again here; a certificate's signature takes the place of this one.
 * @param {{ electronPlatformName: string, arch: Arch }} context
 * @returns {import('@electron/fuses').FuseConfig}
 */
export const fusesFor = ({ electronPlatformName, arch }) => ({
  version: FuseVersion.V1,
  resetAdHocDarwinSignature: electronPlatformName === 'darwin' && arch !== Arch.x64,
  [FuseV1Options.RunAsNode]: false,
  [FuseV1Options.EnableNodeOptionsEnvironmentVariable]: false,
  [FuseV1Options.EnableNodeCliInspectArguments]: false,
  [FuseV1Options.EnableEmbeddedAsarIntegrityValidation]: true,
  [FuseV1Options.OnlyLoadAppFromAsar]: true,
});

/**
 * @typedef {{ addElectronFuses(context: PackContext, fuses: import('@electron/fuses').FuseConfig): Promise<unknown>,
 *   executableName: string }} Packager
 * @typedef {{ electronPlatformName: string, arch: Arch, appOutDir: string, packager: Packager }} PackContext
 * @param {PackContext} context
 */
export default async function afterPack(context) {
  // Not among the packager's settings: it would look for the executable after the launcher has taken its name
  await context.packager.addElectronFuses(context, fusesFor(context));
  await writeLauncher(context);
}
