/** Parts of paths whose pages and pictures are loaded as frames and images, without headers of the page. */
const embeddedPaths = ['/grafana/', '/getHostAndServiceStateSummaryIcon/'];

/** Whether the address lies on the configured server: same origin, and below its path if it has one. */
export function isOnServer(address: string, serverUrl: string | undefined): boolean {
  if (!serverUrl || !URL.canParse(address) || !URL.canParse(serverUrl)) return false;
  const server = new URL(serverUrl);
  const requested = new URL(address);
  const folder = server.pathname.replace(/\/*$/, '/');
  return requested.origin === server.origin && `${requested.pathname}/`.startsWith(folder);
}

export function needsAuthorization(address: string, serverUrl: string | undefined): boolean {
  return embeddedPaths.some((path) => address.includes(path)) && isOnServer(address, serverUrl);
}

export function isGrafanaPage(address: string, serverUrl: string | undefined): boolean {
  return address.includes('/grafana/') && isOnServer(address, serverUrl);
}

export function withAuthorization(headers: Record<string, string>, authorization: string): Record<string, string> {
  return { ...without(headers, 'authorization'), Authorization: authorization };
}

export const withoutFrameOptions = (headers: Record<string, string[]>) => without(headers, 'x-frame-options');

function without<Value>(headers: Record<string, Value>, name: string): Record<string, Value> {
  return Object.fromEntries(Object.entries(headers).filter(([header]) => header.toLowerCase() !== name));
}
