import type { Session } from 'electron';
import {
  isGrafanaPage,
  needsAuthorization,
  pathOnServer,
  withAuthorization,
  withoutFrameOptions,
} from './authorised-request';
import { mayReadFiles } from './file-access';

const files = 'file:///*';
const grafanaPages = '*://*/*grafana/*';
const stateIcons = '*://*/*getHostAndServiceStateSummaryIcon/*';

export interface RequestRules {
  /** The front end's own page. */
  page: string;
  serverUrl(): string | undefined;
  authorization(): string;
}

/**
 * Embedded Grafana pages and state icons reach the configured server as the signed-in user, Grafana can be shown in
 * frames, and no frame reaches a file. The patterns keep all other requests from waiting for the host.
 */
export function installRequestHooks({ webRequest }: Session, { page, serverUrl, authorization }: RequestRules): void {
  webRequest.onBeforeRequest({ urls: [files] }, (request, respond) => respond({ cancel: !mayReadFiles(request) }));

  // A foreign page that we frame can answer with a redirect to the server: that request still counts as ours
  const sentByOthers = new Set<number>();
  webRequest.onBeforeRedirect({ urls: ['*://*/*'] }, ({ id, url, redirectURL }) => {
    const isOurServer = (address: string) => pathOnServer(address, serverUrl()) !== undefined;
    if (!isOurServer(url) && isOurServer(redirectURL)) sentByOthers.add(id);
  });

  webRequest.onBeforeSendHeaders({ urls: [grafanaPages, stateIcons] }, (request, respond) => {
    const { id, requestHeaders } = request;
    const add = !sentByOthers.has(id) && needsAuthorization(request, serverUrl(), page);
    respond({ requestHeaders: add ? withAuthorization(requestHeaders, authorization()) : requestHeaders });
  });
  webRequest.onHeadersReceived({ urls: [grafanaPages] }, (request, respond) => {
    const { responseHeaders = {} } = request;
    const show = isGrafanaPage(request, serverUrl(), page);
    respond(show ? { responseHeaders: withoutFrameOptions(responseHeaders) } : {});
  });
}
