import type { Session } from 'electron';
import { isGrafanaPage, needsAuthorization, withAuthorization, withoutFrameOptions } from './authorised-request';

const grafanaPages = '*://*/*grafana/*';
const stateIcons = '*://*/*getHostAndServiceStateSummaryIcon/*';

/**
 * Embedded Grafana pages and state icons reach the configured server as the signed-in user, and Grafana can be
 * shown in frames. The patterns keep all other requests from waiting for the host.
 */
export function installHeaderHooks(session: Session, serverUrl: () => string | undefined, authorization: () => string) {
  session.webRequest.onBeforeSendHeaders({ urls: [grafanaPages, stateIcons] }, ({ url, requestHeaders }, respond) => {
    const add = needsAuthorization(url, serverUrl());
    respond({ requestHeaders: add ? withAuthorization(requestHeaders, authorization()) : requestHeaders });
  });
  session.webRequest.onHeadersReceived({ urls: [grafanaPages] }, ({ url, responseHeaders = {} }, respond) => {
    const show = isGrafanaPage(url, serverUrl());
    respond(show ? { responseHeaders: withoutFrameOptions(responseHeaders) } : {});
  });
}
