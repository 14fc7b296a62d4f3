import { shell } from 'electron';

export function isWebAddress(address: string): boolean {
  return URL.canParse(address) && ['http:', 'https:'].includes(new URL(address).protocol);
}

/** The one way to the desktop's browser: other kinds of addresses could start programs. */
export async function openInBrowser(address: string): Promise<void> {
  if (!isWebAddress(address)) {
    console.error(`Not opened, because it is no web address: ${address}`);
    return;
  }
  await shell.openExternal(address);
}
