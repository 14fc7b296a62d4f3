import { FileAnswer } from '../../rules/call';
import { sentFile } from '../../rules/files';
import { landPicture } from './atlas';
import { siteView } from './places';

const svg = (width: number, height: number, content: string): FileAnswer =>
  new FileAnswer(
    'image/svg+xml',
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`,
  );

const colours: Record<string, string> = {
  up: '#00c851',
  ok: '#00c851',
  warning: '#ffbb33',
  down: '#cc0000',
  critical: '#cc0000',
  unreachable: '#727b84',
  unknown: '#727b84',
  ack: '#5856d6',
  downtime: '#337ab7',
};
export const stateFiles = Object.keys(colours).map((name) => `${name}.png`);

const signs: Record<string, string> = {
  ok: 'M20 33l8 8 16-18',
  up: 'M20 33l8 8 16-18',
  ack: 'M32 20a6 6 0 1 1 0 12a6 6 0 1 1 0-12M20 46c2-14 22-14 24 0',
  downtime: 'M32 18v14M24 22a13 13 0 1 0 16 0',
};

/** One icon of a set: the sets differ in their shape. */
function stateIcon(set: string, name: string): FileAnswer {
  const colour = colours[name] ?? '#c8ced3';
  const shape = set.startsWith('server')
    ? `<rect x="8" y="4" width="48" height="56" rx="6" fill="${colour}"/>`
    : set.startsWith('dot')
      ? `<circle cx="32" cy="32" r="20" fill="${colour}"/>`
      : `<circle cx="32" cy="32" r="29" fill="#fff" stroke="${colour}" stroke-width="6"/><circle cx="32" cy="32" r="22" fill="${colour}"/>`;
  const sign = signs[name] ?? 'M32 19v16M32 43v1';
  return svg(
    64,
    64,
    `${shape}<path d="${sign}" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>`,
  );
}

const room = (x: number, y: number, width: number, height: number): string =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="10" fill="#fff" stroke="#b9c4cf" stroke-width="3"/>`;
const racks = (x: number, y: number, count: number): string =>
  Array.from({ length: count }, (_, place) => {
    const left = x + place * 60;
    return `<rect x="${left}" y="${y}" width="52" height="16" rx="2" fill="#dfe5ea"/>`;
  }).join('');

const backgrounds: Record<string, string> = {
  'frankfurt.png': room(20, 20, 560, 640) + room(620, 20, 560, 640) + racks(80, 390, 7) + racks(680, 390, 7),
  'warehouse.png':
    room(20, 20, 1160, 380) +
    room(20, 410, 1160, 250) +
    '<path d="M60 250h1080M60 290h1080" stroke="#cfd8e0" stroke-width="10" stroke-dasharray="30 12"/>' +
    racks(60, 330, 17),
  'plain.png': '',
};
export const backgroundFiles = ['sites.png', ...Object.keys(backgrounds)];
export const iconFiles = ['forklift.png', 'cloud.png', 'building.png'];
export const iconsets = ['std_mid_64px', 'server_64px', 'dot_64px'];

const icons: Record<string, string> = {
  'forklift.png': 'M6 44V20h18l10 18v6M40 10v36h16M14 50a5 5 0 1 0 1 0M34 50a5 5 0 1 0 1 0',
  'cloud.png': 'M18 46h28a11 11 0 0 0 2-22a16 16 0 0 0-31 4a9 9 0 0 0 1 18z',
  'building.png': 'M12 56V10h26v46M38 26h14v30M8 56h48M20 20h8M20 30h8M20 40h8',
};

const arc = (from: string, to: string, colour: string): string =>
  `<path d="M${from}A32 32 0 0 1 ${to}" fill="none" stroke="${colour}" stroke-width="8"/>`;
const words = (x: number, y: number, size: number, text: string): string =>
  `<text x="${x}" y="${y}" font-family="sans-serif" font-size="${size}" fill="#356e35">${text}</text>`;

/** What the kinds of gadgets look like. */
const gadgets: Record<string, string> = {
  RRDGraph:
    '<path d="M10 70V10M10 70h100" stroke="#9aa6b2" stroke-width="2"/>' +
    '<path d="M12 52l18-14 16 8 18-24 16 12 24-18v54H12z" fill="#56a64b40" stroke="#56a64b" stroke-width="2.5"/>',
  Text: words(18, 50, 28, '42.5 %'),
  Tacho:
    arc('28 62', '38 32', '#c9302c') +
    arc('38 32', '82 32', '#df8f1d') +
    arc('82 32', '92 62', '#449d44') +
    '<path d="M60 58L80 36" stroke="#1d2430" stroke-width="4" stroke-linecap="round"/>',
  Cylinder:
    '<rect x="40" y="12" width="40" height="58" rx="8" fill="#dfe5ea"/>' +
    '<path d="M40 36h40v26a8 8 0 0 1-8 8H48a8 8 0 0 1-8-8z" fill="#449d44"/>',
  TrafficLight:
    '<rect x="46" y="6" width="28" height="68" rx="6" fill="#3b424b"/><circle cx="60" cy="19" r="8" fill="#5a2020"/>' +
    '<circle cx="60" cy="40" r="8" fill="#5a4a14"/><circle cx="60" cy="61" r="8" fill="#00c851"/>',
  Temperature:
    '<path d="M60 12v44" stroke="#dfe5ea" stroke-width="12" stroke-linecap="round"/>' +
    '<path d="M60 32v26" stroke="#c9302c" stroke-width="6" stroke-linecap="round"/><circle cx="60" cy="62" r="10" fill="#c9302c"/>',
  ServiceOutput: words(12, 30, 12, 'OK - load average:') + words(12, 48, 12, '0.42, 0.38, 0.35'),
};

/** What was sent to the server since it started, by the place that it is fetched from. */
const uploads = new Map<string, FileAnswer>();

/** Takes the picture out of a form that was sent whole; gives its name. */
export function keepUpload(folder: string, raw: string): string | undefined {
  const file = sentFile(raw);
  if (file) uploads.set(`${folder}/${file.name}`, new FileAnswer(file.type, file.content));
  return file?.name;
}

/** The pictures of the map module, which the page fetches without a key. */
export function mapPicture(path: string): FileAnswer | undefined {
  const [folder = '', ...rest] = decodeURIComponent(path).replace('/map_module/img/', '').split('/');
  const file = rest.at(-1) ?? '';
  const sent = uploads.get(`${folder}/${file}`);
  if (sent) return sent;
  if (folder === 'items') return stateIcon(rest[0] ?? '', file.replace(/\.\w+$/, ''));
  if (folder === 'icons') {
    const line = icons[file];
    const look = 'fill="none" stroke="#5b6470" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"';
    return line === undefined ? undefined : svg(64, 64, `<path d="${line}" ${look}/>`);
  }
  if (folder === 'gadgets') return svg(120, 80, gadgets[file.replace('.png', '')] ?? '');
  if (folder === 'backgrounds' && file === 'sites.png') return landPicture(siteView);
  const drawing = folder === 'backgrounds' ? backgrounds[file] : undefined;
  return drawing === undefined
    ? undefined
    : svg(1200, 680, `<rect width="1200" height="680" fill="#f3f6f8"/>${drawing}`);
}

/** A ring for the hosts around one for the services, in the colours of the states that occur. */
export function summaryIcon(size: number, hostBits: number, serviceBits: number): FileAnswer {
  const ring = (bits: number, names: readonly string[], radius: number): string => {
    const shown = names.filter((_, state) => bits & (1 << state));
    const length = 2 * Math.PI * radius;
    return shown
      .map((name, place) => {
        const part = length / shown.length;
        return `<circle cx="50" cy="50" r="${radius}" fill="none" stroke="${colours[name]}" stroke-width="13" stroke-dasharray="${part} ${length - part}" stroke-dashoffset="${-part * place}"/>`;
      })
      .join('');
  };
  const rings =
    ring(hostBits, ['up', 'down', 'unreachable'], 42) + ring(serviceBits, ['ok', 'warning', 'critical', 'unknown'], 26);
  return svg(size, size, `<svg viewBox="0 0 100 100">${rings}</svg>`);
}
