import { readFileSync } from 'node:fs';
import { arch, release, version } from 'node:os';
import { linuxPackageKind, macosPackageKind } from './package-kind';

export function linuxSystem(): string | undefined {
  if (process.platform !== 'linux') return undefined;
  if (process.env['APPIMAGE']) return 'x86_64.AppImage';
  let osRelease = '';
  try {
    osRelease = readFileSync('/etc/os-release', 'utf8');
  } catch {
    // the kernel's texts decide
  }
  return linuxPackageKind({ processor: arch(), osRelease, kernel: `${release()} ${version()}` });
}

export const macosSystem = () => (process.platform === 'darwin' ? macosPackageKind(arch()) : undefined);
