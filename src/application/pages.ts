import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

export interface Pages {
  main: string;
  widget: string;
  licenses: string;
}

const serverArgument = '--development-server=';

/**
 * Where the client's own pages are. An unpackaged client can take the front end from a development server:
 * `--development-server=http://localhost:4204/`.
 */
export function findPages(hostFolder: string, packaged: boolean, parameters: string[]): Pages {
  const file = (...path: string[]) => pathToFileURL(join(hostFolder, ...path)).href;
  const server = packaged ? undefined : parameters.find((parameter) => parameter.startsWith(serverArgument));
  return {
    main: server ? new URL(server.slice(serverArgument.length)).href : file('renderer', 'browser', 'index.html'),
    widget: file('static', 'customwidget.html'),
    licenses: file('static', 'licenses.html'),
  };
}

/** Whether an address shows the page, whatever its route within the page. */
export function isPage(page: string, address: string): boolean {
  if (!URL.canParse(address)) return false;
  const wanted = new URL(page);
  const shown = new URL(address);
  return shown.protocol === wanted.protocol && shown.host === wanted.host && pathOf(shown) === pathOf(wanted);
}

/** Windows doesn't care how a drive's letter is written: the browser writes it large, the host as it was started. */
const pathOf = ({ pathname }: URL) => pathname.replace(/^\/[a-z]:/, (drive) => drive.toUpperCase());

/**
 * Whether something comes from our own pages, by the origin that the browser names. Only they are pages from disk:
 * nobody else can open any.
 */
export function isOwnOrigin(page: string, origin: string | undefined): boolean {
  return page.startsWith('file:') ? origin?.startsWith('file:') === true : origin === new URL(page).origin;
}
