import { FileAnswer } from '../../rules/call';
import { mapTile } from '../maps/atlas';
import { mapPicture } from '../maps/pictures';
import { escapeHtml } from '../../world/status';

const svg = (content: string, width = 64, height = 64): FileAnswer =>
  new FileAnswer(
    'image/svg+xml',
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${content}</svg>`,
  );

/** The product's icon, as on the client's windows. */
const logo =
  '<rect x="2" y="2" width="60" height="60" rx="14" fill="#153a5b"/>' +
  '<path d="M14 19 29 47 40 27" fill="none" stroke="#fff" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>' +
  '<circle cx="48.5" cy="14.5" r="6.5" fill="#4cc38a"/>';

const face = (name: string): string =>
  `<rect width="64" height="64" fill="#8fb4d9"/><circle cx="32" cy="25" r="12" fill="#f6dcc4"/><path d="M20 24c0-20 24-20 24 0-4-6-18-8-24 0z" fill="#5a3825"/><path d="M10 64c2-22 42-22 44 0z" fill="#2d4a73"/><title>${escapeHtml(name)}</title>`;

/** Pictures are fetched by the page itself, which sends no key for them. */
export function publicFile(path: string): FileAnswer | undefined {
  const name = path.split('/').at(-1) ?? '';
  if (path.startsWith('/img/userimages/')) return svg(face(name));
  if (path.startsWith('/img/')) return svg(logo);
  const tile = /^\/map_module\/img\/tiles\/(\d+)\/(\d+)\/(\d+)/.exec(path);
  if (tile) return mapTile(Number(tile[1]), Number(tile[2]), Number(tile[3]));
  if (path.startsWith('/map_module/img/')) return mapPicture(path);
  return undefined;
}
