import { frameAddress } from '../frames/frame-address';

/** An address that the server gave for a page of its own: anything that leads elsewhere gives an empty frame. */
export function serverAddress(url: string | null | undefined, serverURL: string): string {
  const address = frameAddress(url, serverURL);
  return address && new URL(address).origin === new URL(serverURL).origin ? address : '';
}
