/*
 * Builds a self-signed X.509 certificate by hand as nested DER elements, signs it with a fresh
 * P-256 key and returns the results as text. One function writes tag, length and content, and
 * small wrappers fix the tag. Inner elements are finished first, because the outer ones need their
 * size.
 */
import { createHash, generateKeyPairSync, randomBytes, sign } from 'node:crypto';

function element(tag: number, ...contents: Buffer[]): Buffer {
  const content = Buffer.concat(contents);
  const size = content.length;
  // A size below 128 is its own length byte. Otherwise the first byte tells how many length bytes
  // follow: 200 becomes 81 C8, and 300 becomes 82 01 2C. Two length bytes reach up to 65535.
  const length = size < 128 ? [size] : size < 256 ? [0x81, size] : [0x82, size >> 8, size & 255];
  return Buffer.concat([Buffer.from([tag, ...length]), content]);
}

const sequence = (...contents: Buffer[]): Buffer => element(0x30, ...contents);
const identifier = (hex: string): Buffer => element(0x06, Buffer.from(hex, 'hex'));
const text = (value: string): Buffer => element(0x0c, Buffer.from(value, 'utf8'));
const bits = (content: Buffer): Buffer => element(0x03, Buffer.from([0]), content);
/**
 * Two digits hold the year: 2026-03-04T05:06:07.000Z becomes 260304050607Z.
 */
const time = (date: Date): Buffer =>
  element(0x17, Buffer.from(`${date.toISOString().slice(2, 19).replace(/[-:T]/g, '')}Z`, 'ascii'));

export interface Certificate {
  key: string;
  cert: string;
  /** SHA-256 of the certificate, as browsers and `tls` show it. */
  fingerprint: string;
}

/** A new self-signed certificate for this host name and the loopback address; Node.js itself can only read them. */
export function makeCertificate(host = 'localhost'): Certificate {
  const { publicKey, privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
  const name = sequence(element(0x31, sequence(identifier('550403'), text('Vantorix stand-in server'))));
  const algorithm = sequence(identifier('2a8648ce3d040302'));
  const alternatives = sequence(element(0x82, Buffer.from(host)), element(0x87, Buffer.from([127, 0, 0, 1])));
  const serial = randomBytes(8);
  // A set top bit would make the DER integer negative, and a leading zero byte could be forbidden
  // padding. So 0x80 becomes 0x01.
  serial[0] = ((serial[0] ?? 0) & 0x7f) | 1;
  const day = 86400000;
  const content = sequence(
    element(0xa0, element(0x02, Buffer.from([2]))),
    element(0x02, serial),
    algorithm,
    name,
    sequence(time(new Date(Date.now() - day)), time(new Date(Date.now() + 365 * day))),
    name,
    publicKey.export({ type: 'spki', format: 'der' }),
    element(0xa3, sequence(sequence(identifier('551d11'), element(0x04, alternatives)))),
  );
  // The signature covers exactly the bytes of `content`, and the algorithm beside it must equal
  // the one inside.
  const certificate = sequence(content, algorithm, bits(sign('sha256', content, privateKey)));
  const lines = certificate.toString('base64').replace(/(.{64})(?=.)/g, '$1\n');
  return {
    key: privateKey.export({ type: 'pkcs8', format: 'pem' }).toString(),
    cert: `-----BEGIN CERTIFICATE-----\n${lines}\n-----END CERTIFICATE-----\n`,
    fingerprint: createHash('sha256')
      .update(certificate)
      .digest('hex')
      .toUpperCase()
      .replace(/(..)(?=.)/g, '$1:'),
  };
}
