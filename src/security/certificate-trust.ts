import { app, dialog, type BrowserWindow, type Certificate, type MessageBoxOptions } from 'electron';
import { product } from '../bridge/product';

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
      'Trust it only if you know this certificate. The answer holds until the application ends.',
    ].join('\n'),
    buttons: ['Trust', 'Cancel'],
    defaultId: 1,
    cancelId: 1,
    noLink: true,
  };
}

type Ask = (question: MessageBoxOptions) => Promise<boolean>;

/** Asks once for each certificate and server in a run; errors in between wait for the open question. */
export class CertificateTrust {
  private readonly agreements = new Map<string, Promise<boolean>>();

  constructor(
    private readonly ask: Ask,
    private readonly neverTrusted: string = serverOf(product.updateListingUrl),
  ) {}

  async isTrusted(address: string, error: string, certificate: Certificate): Promise<boolean> {
    const server = serverOf(address);
    if (server === this.neverTrusted) return false;
    const name = `${server} ${certificate.fingerprint}`;
    const answer = this.agreements.get(name) ?? this.ask(certificateQuestion(server, error, certificate));
    this.agreements.set(name, answer);
    return answer;
  }
}

export function watchCertificateErrors(parent: () => BrowserWindow | undefined): void {
  const trust = new CertificateTrust(async (question) => {
    const window = parent();
    const shown = window?.isVisible() ? dialog.showMessageBox(window, question) : dialog.showMessageBox(question);
    return (await shown).response === 0;
  });
  app.on('certificate-error', (event, _contents, address, error, certificate, respond) => {
    event.preventDefault();
    trust.isTrusted(address, error, certificate).then(respond, () => respond(false));
  });
}
