import type { Subject } from '../../router';
import { FileAnswer, type Call } from '../../rules/call';
import { curve } from '../../world/random';
import { escapeHtml } from '../../world/status';

function chart(seed: string, now: number): string {
  const points = Array.from(
    { length: 120 },
    (_, place) => `${place * 7},${150 - 130 * curve(seed, now - 9000 + place * 75, 900)}`,
  );
  return `<svg viewBox="0 0 833 160"><polyline points="${points.join(' ')}" fill="none" stroke="#73bf69" stroke-width="2"/></svg>`;
}

/** A page as a graph server behind this one would send it: it refuses to be framed by others and needs the key. */
function dashboard({ path, user, world }: Call): FileAnswer {
  const name = escapeHtml(path.split('/').at(-1) ?? '');
  const panels = ['CPU', 'Memory', 'Network'].map(
    (title) => `<h2>${title}</h2>${chart(name + title, world.clock.now())}`,
  );
  const style =
    'body{background:#111217;color:#ccccdc;font:14px sans-serif;margin:16px}svg{width:100%;background:#181b1f}h2{font-size:14px}';
  const html = `<!doctype html><meta charset="utf-8"><title>${name}</title><style>${style}</style><p>Signed in as ${user.firstname}</p>${panels.join('')}`;
  return new FileAnswer('text/html; charset=utf-8', html, { 'X-Frame-Options': 'deny' });
}

export const grafana: Subject = { answers: () => ({ 'grafana/d': dashboard }) };
