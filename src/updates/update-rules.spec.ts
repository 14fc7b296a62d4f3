import { describe, expect, it } from 'vitest';
import { freePath, isFromListing } from './download-rules';
import { linuxPackageKind } from './package-kind';
import { parseSignature, refusalOf } from './signature';

describe('Linux package', () => {
  const system = (osRelease: string, kernel = '6.9.0 #1 SMP', processor = 'x64') => ({ osRelease, kernel, processor });
  it.each([
    ['amd64.deb', system('NAME="Debian"\nID=debian\n')],
    ['amd64.deb', system('ID=linuxmint\nID_LIKE="ubuntu debian"\n')],
    ['x64.pacman', system('ID=manjaro\nID_LIKE=arch\n')],
    ['x86_64.rpm', system('ID="opensuse-leap"\nID_LIKE="suse opensuse"\n', '6.9-arch1 Debian')],
    ['x64.pacman', system('', '6.9.1-arch1-1 #1 SMP')],
    ['amd64.deb', system('', '6.1.0-18-amd64 #1 SMP Debian 6.1.76-1')],
    [undefined, system('ID=debian', '6.1', 'arm64')],
  ])('%s for %j', (kind, facts) => {
    expect(linuxPackageKind(facts)).toBe(kind);
  });
});

it.each([
  [true, 'https://downloads.example/desktop/Setup_5.10.0.exe'],
  [false, 'http://downloads.example/desktop/Setup.exe'],
  [false, 'https://downloads.example/other/Setup.exe'],
  [false, 'https://downloads.example/desktop/../other/Setup.exe'],
  [false, 'https://downloads.example.evil/desktop/Setup.exe'],
  [false, 'file:///downloads/desktop/Setup.exe'],
])('%s: %s may be downloaded', (expected, address) => {
  expect(isFromListing(address, 'https://downloads.example/desktop')).toBe(expected);
});

it('saves beside files of the same name and never outside the folder', () => {
  const taken = ['/home/me/setup.exe', '/home/me/setup (1).exe'];
  expect(freePath('/home/me', 'setup.exe', (path) => taken.includes(path))).toBe('/home/me/setup (2).exe');
  expect(freePath('/home/me', '../setup.sh', () => false)).toBe('/home/me/setup.sh');
});

const signed = (publisher: string, status = 'Valid') => JSON.stringify({ status, publisher });
it.each([
  [true, signed('Vantorix'), signed('Vantorix')],
  [false, signed('Vantorix Fans'), signed('Vantorix')],
  [false, signed('Vantorix', 'HashMismatch'), signed('Vantorix')],
  [false, signed('', 'NotSigned'), signed('Vantorix')],
  [false, '', signed('Vantorix')],
  [true, signed('', 'NotSigned'), signed('', 'NotSigned')],
  [false, signed('Vantorix'), signed('Vantorix', 'HashMismatch')],
  [false, signed(''), signed('')],
  [false, '', ''],
])('%s: an installer with the signature %s is started by a client with %s', (starts, installer, client) => {
  expect(refusalOf(parseSignature(installer), parseSignature(client)) === undefined).toBe(starts);
});
