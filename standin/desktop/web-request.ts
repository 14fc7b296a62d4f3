import type { Protocol } from 'devtools-protocol';
import type {
  BeforeSendResponse,
  HeadersReceivedResponse,
  OnBeforeSendHeadersListenerDetails,
  OnHeadersReceivedListenerDetails,
  WebRequestFilter,
} from 'electron';
import type { DevToolsSession } from './devtools';

type Paused = Protocol.Fetch.requestPausedPayload;
type Answer<Response> = (response: Response) => void;
type SendListener = (
  details: Pick<OnBeforeSendHeadersListenerDetails, 'url' | 'method' | 'requestHeaders'>,
  answer: Answer<BeforeSendResponse>,
) => void;
type ReceiveListener = (
  details: Pick<OnHeadersReceivedListenerDetails, 'url' | 'method' | 'responseHeaders' | 'statusCode'>,
  answer: Answer<HeadersReceivedResponse>,
) => void;

interface Hook<Listener> {
  urls: string[];
  listener: Listener;
}

/** Whether a page may go to an address; asked for documents only. */
export type NavigationGuard = (request: Paused) => boolean;

/** The header hooks of all pages. Requests outside the hooks' patterns never leave the browser. */
export class WebRequest {
  private sendHook: Hook<SendListener> | undefined;
  private receiveHook: Hook<ReceiveListener> | undefined;
  private readonly watched = new Set<DevToolsSession>();

  onBeforeSendHeaders(filter: WebRequestFilter, listener: SendListener): void {
    this.sendHook = { urls: filter.urls, listener };
    for (const session of this.watched) session.tell('Fetch.enable', { patterns: this.patterns() });
  }

  onHeadersReceived(filter: WebRequestFilter, listener: ReceiveListener): void {
    this.receiveHook = { urls: filter.urls, listener };
    for (const session of this.watched) session.tell('Fetch.enable', { patterns: this.patterns() });
  }

  async watch(session: DevToolsSession, mayNavigate: NavigationGuard): Promise<void> {
    this.watched.add(session);
    session.on('Fetch.requestPaused', (request) => {
      const answered = isAnswer(request)
        ? this.receive(session, request)
        : this.send(session, request, request.resourceType !== 'Document' || mayNavigate(request));
      // the page may have gone in the meantime
      answered.catch(() => undefined);
    });
    await session.send('Fetch.enable', { patterns: this.patterns() });
  }

  forget(session: DevToolsSession): void {
    this.watched.delete(session);
  }

  private patterns(): Protocol.Fetch.RequestPattern[] {
    const documents = { urlPattern: '*', resourceType: 'Document', requestStage: 'Request' } as const;
    const sent = this.sendHook?.urls.map((urlPattern) => ({ urlPattern, requestStage: 'Request' as const })) ?? [];
    const received = this.receiveHook?.urls.map((urlPattern) => ({ urlPattern, requestStage: 'Response' as const }));
    return [documents, ...sent, ...(received ?? [])];
  }

  private async send(session: DevToolsSession, { requestId, request }: Paused, allowed: boolean): Promise<void> {
    if (!allowed) return void (await session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' }));
    const hook = this.sendHook;
    if (!hook || !matches(request.url, hook.urls))
      return void (await session.send('Fetch.continueRequest', { requestId }));
    const { url, method, headers: requestHeaders } = request;
    const response = await new Promise<BeforeSendResponse>((answer) =>
      hook.listener({ url, method, requestHeaders: { ...requestHeaders } }, answer),
    );
    if (response.cancel) {
      await session.send('Fetch.failRequest', { requestId, errorReason: 'BlockedByClient' });
      return;
    }
    const headers = Object.entries(response.requestHeaders ?? requestHeaders).flatMap(([name, value]) =>
      [value].flat().map((text) => ({ name, value: text })),
    );
    await session.send('Fetch.continueRequest', { requestId, headers });
  }

  private async receive(session: DevToolsSession, paused: Paused): Promise<void> {
    const { requestId, request, responseStatusCode: statusCode = 0, responseHeaders = [] } = paused;
    const hook = this.receiveHook;
    const isRedirect = statusCode >= 300 && statusCode < 400;
    if (!hook || isRedirect || paused.responseErrorReason || !matches(request.url, hook.urls)) {
      return void (await session.send('Fetch.continueResponse', { requestId }));
    }
    const before: Record<string, string[]> = {};
    for (const { name, value } of responseHeaders) (before[name] ??= []).push(value);
    const details = { url: request.url, method: request.method, statusCode, responseHeaders: before };
    const response = await new Promise<HeadersReceivedResponse>((answer) => hook.listener(details, answer));
    if (response.cancel) {
      await session.send('Fetch.failRequest', { requestId, errorReason: 'BlockedByClient' });
      return;
    }
    if (!response.responseHeaders) return void (await session.send('Fetch.continueResponse', { requestId }));
    // changed headers count for the frame only when the whole answer is handed over anew
    const { body, base64Encoded } = await session.send('Fetch.getResponseBody', { requestId });
    await session.send('Fetch.fulfillRequest', {
      requestId,
      responseCode: statusCode,
      responseHeaders: Object.entries(response.responseHeaders)
        .filter(([name]) => !['content-encoding', 'content-length'].includes(name.toLowerCase()))
        .flatMap(([name, values]) => [values].flat().map((value) => ({ name, value }))),
      body: base64Encoded ? body : Buffer.from(body).toString('base64'),
    });
  }
}

const isAnswer = (request: Paused) =>
  request.responseStatusCode !== undefined || request.responseErrorReason !== undefined;

/** The patterns of the runtime and of the protocol agree on "*"; a "?" is an ordinary character of an address. */
export function matches(address: string, patterns: string[]): boolean {
  return patterns.some((pattern) => {
    const parts = pattern.split('*').map((part) => part.replace(/[\\^$.+?()[\]{}|]/g, '\\$&'));
    return new RegExp(`^${parts.join('.*')}$`).test(address);
  });
}
