import { isOwnOrigin } from '../application/pages';

const grafanaFolder = '/grafana/';
const stateIconPath = '/getHostAndServiceStateSummaryIcon/';

/** A request as the runtime tells of it. Nobody but the browser itself decides what stands in it. */
export interface AskedRequest {
  url: string;
  resourceType: string;
  /** Who issued the request: nothing when the browser did so by itself, "null" for pages without an origin. */
  initiatorOrigin?: string | undefined;
}

/** The path below that of the configured server; nothing for an address that isn't on it. */
export function pathOnServer(address: string, serverUrl: string | undefined): string | undefined {
  if (!serverUrl || !URL.canParse(address) || !URL.canParse(serverUrl)) return undefined;
  const server = new URL(serverUrl);
  const { origin, pathname } = new URL(address);
  const folder = server.pathname.replace(/\/*$/, '/');
  if (origin !== server.origin || !pathname.startsWith(folder)) return undefined;
  return `/${pathname.slice(folder.length).replace(/^\/+/, '')}`;
}

/** A server may decode a path once more than the browser: "/grafana/..%2Fhosts" would then leave its folder. */
function leavesItsFolder(path: string): boolean {
  try {
    return decodeURIComponent(path).split(/[/\\]/).includes('..');
  } catch {
    return true;
  }
}

/** The path on the server of a request that comes from our own page or from a page of the server. */
function embeddedPath({ url, initiatorOrigin }: AskedRequest, serverUrl: string | undefined, page: string) {
  const path = pathOnServer(url, serverUrl);
  if (path === undefined || leavesItsFolder(path)) return undefined;
  return isOwnOrigin(page, initiatorOrigin) || initiatorOrigin === new URL(url).origin ? path : undefined;
}

export const isGrafanaPage = (request: AskedRequest, serverUrl: string | undefined, page: string): boolean =>
  embeddedPath(request, serverUrl, page)?.startsWith(grafanaFolder) === true;

/** Frames and pictures are loaded without headers of the page. A picture can only be looked at: it changes nothing. */
export function needsAuthorization(request: AskedRequest, serverUrl: string | undefined, page: string): boolean {
  if (isGrafanaPage(request, serverUrl, page)) return true;
  return request.resourceType === 'image' && embeddedPath(request, serverUrl, page)?.includes(stateIconPath) === true;
}

export function withAuthorization(headers: Record<string, string>, authorization: string): Record<string, string> {
  return { ...without(headers, 'authorization'), Authorization: authorization };
}

export const withoutFrameOptions = (headers: Record<string, string[]>) => without(headers, 'x-frame-options');

function without<Value>(headers: Record<string, Value>, name: string): Record<string, Value> {
  return Object.fromEntries(Object.entries(headers).filter(([header]) => header.toLowerCase() !== name));
}
