import { app, type Certificate, type MessageBoxOptions, type Session, type WebContents } from 'electron';
import { isOwnOrigin } from '../application/pages';
import { product } from '../bridge/product';
import type { Ask } from '../windows/ask-in-dialog';

/** The server by scheme, host and port; a WebSocket is the same server as its pages. */
export function serverOf(address: string): string {
  return new URL(address.replace(/^ws/i, 'http')).origin;
}

export function certificateQuestion(server: string, error: string, certificate: Certificate): MessageBoxOptions {
  return {
    type: 'warning',
    title: product.title,
    message: `The certificate of ${server} can't be verified. Do you trust it?`,
    detail: [
      `Error: ${error}`,
      `Issuer: ${certificate.issuerName}`,
      `Fingerprint: ${certificate.fingerprint}`,
      '',
      'Trust it only if you know this certificate. Your trust holds until the application ends.',
    ].join('\n'),
    buttons: ['Trust', 'Cancel'],
    defaultId: 1,
    cancelId: 1,
    noLink: true,
  };
}

/**
 * Asks once for each certificate and server; errors in between wait for the open question. Trust holds for the whole run,
 * a refusal until the user signs in again.
 */
export class CertificateTrust {
  private readonly answers = new Map<string, Promise<boolean>>();
  private readonly refused = new Set<string>();
  /** Computers that our own pages have asked for. Framed pages may name any others, and must not have the user asked about each. */
  private readonly wanted = new Set<string>();

  constructor(
    private readonly ask: Ask,
    private readonly neverTrusted: string = serverOf(product.updateListingUrl),
  ) {}

  async isTrusted(address: string, error: string, certificate: Certificate): Promise<boolean> {
    const server = serverOf(address);
    if (server === this.neverTrusted || !this.wanted.has(new URL(address).hostname)) return false;
    const name = `${server} ${certificate.fingerprint}`;
    const answer = this.answers.get(name) ?? this.ask(certificateQuestion(server, error, certificate));
    this.answers.set(name, answer);
    const trusted = await answer;
    if (!trusted) this.refused.add(name);
    return trusted;
  }

  /** By its name alone: a frame may go on to another port. */
  expect(address: string): void {
    if (URL.canParse(address)) this.wanted.add(new URL(address).hostname);
  }

  forgetRefusals(): void {
    for (const name of this.refused) this.answers.delete(name);
    this.refused.clear();
  }
}

export interface OwnRequest {
  frame?: { parent: unknown } | null | undefined;
  initiatorOrigin?: string | undefined;
}

/** The server, its push service, map tiles and pictures from elsewhere: the page itself asks, or sends a frame there. */
export const isOwnRequest = ({ frame, initiatorOrigin }: OwnRequest, page: string): boolean =>
  frame?.parent === null || isOwnOrigin(page, initiatorOrigin);

export interface Navigation {
  url: string;
  frame: { parent: { parent: unknown } | null } | null;
}

/** A frame of the front end that follows a link, and none that a framed page has made. */
export const isOwnFrame = ({ frame }: Navigation): boolean => frame?.parent?.parent === null;

export function watchCertificateErrors(trust: CertificateTrust, { webRequest }: Session, page: string): void {
  // Nobody waits for this hook, and it runs before there is a connection
  webRequest.onSendHeaders({ urls: ['https://*/*', 'wss://*/*'] }, (request) => {
    if (isOwnRequest(request, page)) trust.expect(request.url);
  });
  const expectFrame = (navigation: Navigation) => {
    if (isOwnFrame(navigation)) trust.expect(navigation.url);
  };
  app.on('web-contents-created', (_event, contents: WebContents) => {
    contents.on('did-start-navigation', expectFrame);
    contents.on('did-redirect-navigation', expectFrame);
  });
  app.on('certificate-error', (event, _contents, address, error, certificate, respond) => {
    event.preventDefault();
    trust.isTrusted(address, error, certificate).then(respond, () => respond(false));
  });
}
