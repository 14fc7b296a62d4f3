import type { Protocol } from 'devtools-protocol';
import type { BeforeSendResponse, CallbackResponse, HeadersReceivedResponse, WebRequestFilter } from 'electron';
import type { DevToolsSession } from './devtools';
import type { RequestOrigins } from './request-origins';

type Paused = Protocol.Fetch.requestPausedPayload;

/** What listeners are told of each request. */
type Details = { id: number; url: string; method: string } & ReturnType<RequestOrigins['describe']>;
type Listener<More, Response> = (details: Details & More, answer: (response: Response) => void) => void;

interface Hook<Listener> {
  urls: string[];
  listener: Listener;
}
interface Hooks {
  before: Hook<Listener<object, CallbackResponse>>;
  redirect: Hook<(details: Details & { redirectURL: string }) => void>;
  send: Hook<Listener<{ requestHeaders: Record<string, string> }, BeforeSendResponse>>;
  sent: Hook<(details: Details) => void>;
  receive: Hook<Listener<{ statusCode: number; responseHeaders: Record<string, string[]> }, HeadersReceivedResponse>>;
}

export interface RequestingPage {
  origins: RequestOrigins;
  /** The outermost frame of the session. */
  frameId: string;
  /** Whether the page may go to an address; asked for documents only. */
  mayNavigate(request: Paused): boolean;
}

/** The request hooks of all pages. Requests outside the hooks' patterns never leave the browser. */
export class WebRequest {
  private readonly hooks: Partial<Hooks> = {};
  private readonly watched = new Set<DevToolsSession>();
  /** The documents on their way: one that is sent on to another address stays the same request. */
  private readonly documents = new Map<string, { id: number; url: string }>();
  private lastId = 0;

  onBeforeRequest = (filter: WebRequestFilter, listener: Hooks['before']['listener']) =>
    this.install('before', { urls: filter.urls, listener });
  onBeforeRedirect = (filter: WebRequestFilter, listener: Hooks['redirect']['listener']) =>
    this.install('redirect', { urls: filter.urls, listener });
  onBeforeSendHeaders = (filter: WebRequestFilter, listener: Hooks['send']['listener']) =>
    this.install('send', { urls: filter.urls, listener });
  onSendHeaders = (filter: WebRequestFilter, listener: Hooks['sent']['listener']) =>
    this.install('sent', { urls: filter.urls, listener });
  onHeadersReceived = (filter: WebRequestFilter, listener: Hooks['receive']['listener']) =>
    this.install('receive', { urls: filter.urls, listener });

  async watch(session: DevToolsSession, page: RequestingPage): Promise<void> {
    this.watched.add(session);
    session.on('Fetch.requestPaused', (request) => {
      const answered = isAnswer(request) ? this.receive(session, request, page) : this.send(session, request, page);
      // the page may have gone in the meantime
      answered.catch(() => undefined);
    });
    // Connections for messages pass all patterns by
    session.on('Network.webSocketCreated', ({ url }) => {
      const details = { id: ++this.lastId, url, method: 'GET' };
      this.tellSent({ ...details, ...page.origins.describe({ frameId: page.frameId, resourceType: 'WebSocket' }) });
    });
    await Promise.all([
      session.send('Fetch.enable', { patterns: this.patterns() }),
      session.send('Network.enable', { maxTotalBufferSize: 0 }),
    ]);
  }

  private tellSent(details: Details): void {
    const { sent } = this.hooks;
    if (sent && matches(details.url, sent.urls)) sent.listener(details);
  }

  forget(session: DevToolsSession): void {
    this.watched.delete(session);
  }

  private install<Name extends keyof Hooks>(name: Name, hook: Hooks[Name]): void {
    this.hooks[name] = hook;
    for (const session of this.watched) session.tell('Fetch.enable', { patterns: this.patterns() });
  }

  private patterns(): Protocol.Fetch.RequestPattern[] {
    const { before, send, sent, receive } = this.hooks;
    const documents = { urlPattern: '*', resourceType: 'Document', requestStage: 'Request' } as const;
    const asked = [before, send, sent].flatMap((hook) => hook?.urls ?? []);
    return [
      documents,
      ...asked.map((urlPattern) => ({ urlPattern, requestStage: 'Request' as const })),
      ...(receive?.urls ?? []).map((urlPattern) => ({ urlPattern, requestStage: 'Response' as const })),
    ];
  }

  private async send(session: DevToolsSession, paused: Paused, page: RequestingPage): Promise<void> {
    const { requestId, request, resourceType } = paused;
    const refuse = async (errorReason: Protocol.Network.ErrorReason) =>
      void (await session.send('Fetch.failRequest', { requestId, errorReason }));
    if (resourceType === 'Document' && !page.mayNavigate(paused)) return await refuse('Aborted');
    const { before, send } = this.hooks;
    const { url, headers: requestHeaders } = request;
    const details = this.describe(paused, page);

    const asked = before && matches(url, before.urls) ? await answerOf(before.listener, details) : {};
    if (asked.cancel) return await refuse('BlockedByClient');
    if (!send || !matches(url, send.urls)) {
      this.tellSent(details);
      return void (await session.send('Fetch.continueRequest', { requestId }));
    }
    const response = await answerOf(send.listener, { ...details, requestHeaders: { ...requestHeaders } });
    if (response.cancel) return await refuse('BlockedByClient');
    this.tellSent(details);
    const headers = Object.entries(response.requestHeaders ?? requestHeaders).flatMap(([name, value]) =>
      [value].flat().map((text) => ({ name, value: text })),
    );
    await session.send('Fetch.continueRequest', { requestId, headers });
  }

  /** Of redirects the browser tells only for requests that were held before: those of documents. */
  private describe(paused: Paused, { origins }: RequestingPage): Details {
    const { requestId, redirectedRequestId = '', resourceType } = paused;
    const { url, method } = paused.request;
    const former = this.documents.get(redirectedRequestId) ?? this.documents.get(requestId);
    const details = { id: former?.id ?? ++this.lastId, url, method, ...origins.describe(paused) };
    const { redirect } = this.hooks;
    if (redirectedRequestId && former && redirect && matches(former.url, redirect.urls)) {
      redirect.listener({ ...details, url: former.url, redirectURL: url });
    }
    this.documents.delete(redirectedRequestId);
    if (resourceType === 'Document') this.documents.set(requestId, { id: details.id, url });
    return details;
  }

  private async receive(session: DevToolsSession, paused: Paused, page: RequestingPage): Promise<void> {
    const { requestId, request, responseStatusCode: statusCode = 0, responseHeaders = [] } = paused;
    const hook = this.hooks.receive;
    const isRedirect = statusCode >= 300 && statusCode < 400;
    if (!hook || isRedirect || paused.responseErrorReason || !matches(request.url, hook.urls)) {
      return void (await session.send('Fetch.continueResponse', { requestId }));
    }
    const before: Record<string, string[]> = {};
    for (const { name, value } of responseHeaders) (before[name] ??= []).push(value);
    const details = { ...this.describe(paused, page), statusCode, responseHeaders: before };
    const response = await answerOf(hook.listener, details);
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

const answerOf = <More, Response>(listener: Listener<More, Response>, details: Details & More): Promise<Response> =>
  new Promise((answer) => listener(details, answer));

const isAnswer = (request: Paused) =>
  request.responseStatusCode !== undefined || request.responseErrorReason !== undefined;

/** The patterns of the runtime and of the protocol agree on "*"; a "?" is an ordinary character of an address. */
export function matches(address: string, patterns: string[]): boolean {
  return patterns.some((pattern) => {
    const parts = pattern.split('*').map((part) => part.replace(/[\\^$.+?()[\]{}|]/g, '\\$&'));
    return new RegExp(`^${parts.join('.*')}$`).test(address);
  });
}
