import { isOwnOrigin } from '../application/pages';

/** Parts of paths whose pages and pictures are loaded as frames and images, without headers of the page. */
const grafanaPath = '/grafana/';
const stateIconPath = '/getHostAndServiceStateSummaryIcon/';

/** A request as the runtime tells of it. Nobody but the browser itself decides what stands in `initiatorOrigin`. */
export interface AskedRequest {
  url: string;
  /** Who issued the request: nothing when the browser did so by itself, "null" for pages without an origin. */
  initiatorOrigin?: string | undefined;
}

/** The path below that of the configured server; nothing for an address that isn't on it. */
export function pathOnServer(address: string, serverUrl: string | undefined): string | undefined {
  if (!serverUrl || !URL.canParse(address) || !URL.canParse(serverUrl)) return undefined;
  const server = new URL(serverUrl);
  const { origin, pathname } = new URL(address);
  const folder = server.pathname.replace(/\/*$/, '/');
  return origin === server.origin && pathname.startsWith(folder) ? pathname.slice(folder.length - 1) : undefined;
}

/** A server may decode a path once more than the browser: "/grafana/..%2Fhosts" would then leave its folder. */
function leavesItsFolder(path: string): boolean {
  try {
    return decodeURIComponent(path).split(/[/\\]/).includes('..');
  } catch {
    return true;
  }
}

/** Whether the request is for one of the folders and comes from our own page or from a page of the server. */
function isEmbedded(
  { url, initiatorOrigin }: AskedRequest,
  serverUrl: string | undefined,
  page: string,
  folders: string[],
) {
  const path = pathOnServer(url, serverUrl);
  if (path === undefined || leavesItsFolder(path) || !folders.some((folder) => path.includes(folder))) return false;
  return isOwnOrigin(page, initiatorOrigin) || initiatorOrigin === new URL(url).origin;
}

export const needsAuthorization = (request: AskedRequest, serverUrl: string | undefined, page: string): boolean =>
  isEmbedded(request, serverUrl, page, [grafanaPath, stateIconPath]);

export const isGrafanaPage = (request: AskedRequest, serverUrl: string | undefined, page: string): boolean =>
  isEmbedded(request, serverUrl, page, [grafanaPath]);

export function withAuthorization(headers: Record<string, string>, authorization: string): Record<string, string> {
  return { ...without(headers, 'authorization'), Authorization: authorization };
}

export const withoutFrameOptions = (headers: Record<string, string[]>) => without(headers, 'x-frame-options');

function without<Value>(headers: Record<string, Value>, name: string): Record<string, Value> {
  return Object.fromEntries(Object.entries(headers).filter(([header]) => header.toLowerCase() !== name));
}
