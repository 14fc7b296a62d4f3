import type { Certificate } from 'electron';
import type { Browser } from './browser';
import type { Downloads } from './downloads';
import { Permissions } from './permissions';
import type { WebContents } from './web-contents';
import { WebRequest } from './web-request';

type CertificateError = (
  contents: WebContents,
  url: string,
  error: string,
  certificate: Certificate,
  answer: (isTrusted: boolean) => void,
) => void;

function missing(what: string): never {
  throw new Error(`${what} can be used only after the application is ready`);
}

/** What the parts of the runtime share while the application runs. */
export const runtime = {
  webRequest: new WebRequest(),
  permissions: new Permissions(),
  browser: (): Browser => missing('A window'),
  downloads: (): Downloads => missing('A download'),
  windowClosed: (): void => undefined,
  pageCreated: (_contents: WebContents): void => undefined,
  certificateError: ((_contents, _url, _error, _certificate, answer) => answer(false)) as CertificateError,
};
