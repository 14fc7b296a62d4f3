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
  try {
    await shell.openExternal(address);
  } catch (error) {
    // Links and the tray don't wait for the end: a failure that nobody handles would end the client
    console.error(`The browser can't be opened: ${String(error)}`);
  }
}
