import { app, type Certificate, type MessageBoxOptions } from 'electron';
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

  constructor(
    private readonly ask: Ask,
    private readonly neverTrusted: string = serverOf(product.updateListingUrl),
  ) {}

  async isTrusted(address: string, error: string, certificate: Certificate): Promise<boolean> {
    const server = serverOf(address);
    if (server === this.neverTrusted) return false;
    const name = `${server} ${certificate.fingerprint}`;
    const answer = this.answers.get(name) ?? this.ask(certificateQuestion(server, error, certificate));
    this.answers.set(name, answer);
    const trusted = await answer;
    if (!trusted) this.refused.add(name);
    return trusted;
  }

  forgetRefusals(): void {
    for (const name of this.refused) this.answers.delete(name);
    this.refused.clear();
  }
}

export function watchCertificateErrors(trust: CertificateTrust): void {
  app.on('certificate-error', (event, _contents, address, error, certificate, respond) => {
    event.preventDefault();
    trust.isTrusted(address, error, certificate).then(respond, () => respond(false));
  });
}
