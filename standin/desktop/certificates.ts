import { isIP } from 'node:net';
import { connect, type PeerCertificate } from 'node:tls';
import type { Certificate } from 'electron';
import type { DevToolsSession } from './devtools';
import { strict } from './strict';

type Answer = (isTrusted: boolean) => void;
export type CertificateErrorListener = (url: string, error: string, certificate: Certificate, answer: Answer) => void;

/** Hands certificate errors of a page's requests to the host; the request waits for the answer. */
export async function watchCertificates(session: DevToolsSession, listener: CertificateErrorListener): Promise<void> {
  session.on('Security.certificateError', ({ eventId, errorType, requestURL }) => {
    // the browser itself gives up a waiting request when the page's address changes
    const answer = (isTrusted: boolean) =>
      session.tell('Security.handleCertificateError', { eventId, action: isTrusted ? 'continue' : 'cancel' });
    readCertificate(requestURL).then(
      (certificate) => listener(requestURL, errorType, certificate, answer),
      () => answer(false),
    );
  });
  await session.send('Security.enable');
  await session.send('Security.setOverrideCertificateErrors', { override: true });
}

/** The browser tells the error but not the certificate: a short connection of our own asks for it. */
function readCertificate(address: string): Promise<Certificate> {
  const { hostname, port } = new URL(address);
  // To the browser all names below "localhost" are this computer, whatever the system says
  const host = hostname.replace(/^\[|\]$/g, '').replace(/^.+\.localhost$/, 'localhost');
  return new Promise((resolve, reject) => {
    const socket = connect(
      { host, port: Number(port || 443), servername: isIP(host) ? '' : host, rejectUnauthorized: false },
      () => {
        resolve(describe(socket.getPeerCertificate(true)));
        socket.end();
      },
    );
    socket.setTimeout(10_000, () => socket.destroy(new Error('The server does not answer')));
    socket.on('error', reject);
  });
}

/** The part of a certificate that the host shows to the user. */
function describe(peer: PeerCertificate): Certificate {
  const fingerprint = `sha256/${Buffer.from(peer.fingerprint256.replaceAll(':', ''), 'hex').toString('base64')}`;
  return strict({ fingerprint, issuerName: [peer.issuer.CN].flat()[0] ?? '' }, 'certificate') as Certificate;
}
