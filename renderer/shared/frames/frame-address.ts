/**
 * What a frame may show: a page by http or https. The server also gives paths of its own ("/grafana/…"). Anything
 * else, such as "javascript:" or "file:", gives an empty frame.
 */
export function frameAddress(url: string | null | undefined, serverURL: string): string {
  if (!url) return '';
  const address = /^\/(?!\/)/.test(url) ? serverURL + url : url;
  if (!URL.canParse(address)) return '';
  return ['http:', 'https:'].includes(new URL(address).protocol) ? address : '';
}

/** A bare number is a height in pixels. */
export const frameHeight = (height: string | number): string =>
  /^\d+(\.\d+)?$/.test(String(height)) ? `${height}px` : String(height);
