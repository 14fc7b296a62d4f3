/** An address that the server gave for a page of its own: anything that leads elsewhere gives an empty frame. */
export function serverAddress(url: string | null | undefined, serverURL: string): string {
  if (!url || !URL.canParse(url, serverURL)) return '';
  const address = new URL(url, serverURL);
  const isOwn = address.origin === new URL(serverURL).origin && /^https?:$/.test(address.protocol);
  return isOwn ? address.href : '';
}
