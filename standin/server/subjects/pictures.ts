import { FileAnswer } from '../rules/call';
import { escapeHtml } from '../world/status';

const svg = (content: string, width = 64, height = 64): FileAnswer =>
  new FileAnswer(
    'image/svg+xml',
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${content}</svg>`,
  );

const logo =
  '<rect width="64" height="64" rx="14" fill="#3b4ee0"/><path d="M12 34h10l6-16 9 30 7-20 3 6h7" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>';

const face = (name: string): string =>
  `<rect width="64" height="64" fill="#8fb4d9"/><circle cx="32" cy="25" r="12" fill="#f6dcc4"/><path d="M20 24c0-20 24-20 24 0-4-6-18-8-24 0z" fill="#5a3825"/><path d="M10 64c2-22 42-22 44 0z" fill="#2d4a73"/><title>${escapeHtml(name)}</title>`;

/** Pictures are fetched by the page itself, which sends no key for them. */
export function publicFile(path: string): FileAnswer | undefined {
  const name = path.split('/').at(-1) ?? '';
  if (path.startsWith('/img/userimages/')) return svg(face(name));
  if (path.startsWith('/img/')) return svg(logo);
  return undefined;
}
