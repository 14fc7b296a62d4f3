/**
 * An address that the server gave for a page of its own: anything that leads elsewhere gives an empty frame. A path counts
 * from the server's own address, which can end in a path, too.
 */
export function serverAddress(url: string | null | undefined, serverURL: string): string {
  if (!url) return '';
  const isPath = /^\/(?![/\\])/.test(url);
  const whole = isPath ? serverURL + url : url;
  if (!URL.canParse(whole, serverURL)) return '';
  const address = new URL(whole, serverURL);
  const isOwn = address.origin === new URL(serverURL).origin && /^https?:$/.test(address.protocol);
  return isOwn ? address.href : '';
}
