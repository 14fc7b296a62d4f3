const dataPicture = /^data:image\/(png|jpeg|gif|webp|svg\+xml)[;,]/i;

/** The address of a picture that the server names: on the web or in the text itself, nothing else. */
export function reportPicture(address: string | null | undefined, serverUrl: string): string {
  if (!address) return '';
  if (dataPicture.test(address)) return address;
  const url = URL.parse(address, serverUrl);
  return url && /^https?:$/.test(url.protocol) ? url.href : '';
}
