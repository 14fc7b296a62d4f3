export interface LinuxSystem {
  processor: string;
  /** The text of /etc/os-release, empty when the system has none. */
  osRelease: string;
  /** Release and version of the kernel, for systems that don't name themselves. */
  kernel: string;
}

export const macosPackageKind = (processor: string) => (processor === 'arm64' ? 'arm64_darwin.dmg' : 'x64_darwin.dmg');

/** Which of the maker's Linux packages fits; nothing on processors for which there is none. */
export function linuxPackageKind({ processor, osRelease, kernel }: LinuxSystem): string | undefined {
  if (processor !== 'x64') return undefined;
  const families = [...osRelease.matchAll(/^(?:ID|ID_LIKE)=(.*)$/gm)].flatMap(([, value = '']) =>
    value.replace(/["']/g, '').trim().toLowerCase().split(/\s+/),
  );
  const isFamily = (...names: string[]) => names.some((name) => families.includes(name));
  const unnamed = families.length === 0;
  if (isFamily('arch') || (unnamed && /-arch\d/.test(kernel))) return 'x64.pacman';
  if (isFamily('debian', 'ubuntu') || (unnamed && /Debian|Ubuntu/.test(kernel))) return 'amd64.deb';
  return 'x86_64.rpm';
}
