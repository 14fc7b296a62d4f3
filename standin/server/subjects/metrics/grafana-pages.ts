import { GrafanaChartTypesEnum as Chart, type GrafanaPanel } from '../../../../renderer/metrics/grafana.records';
import { FileAnswer, found, type Call } from '../../rules/call';
import { metricsOf, valueAt } from '../../world/measure';
import { curve } from '../../world/random';
import { escapeHtml } from '../../world/status';
import { userdashboardIn } from './grafana-editor';

const seconds: Record<string, number> = { m: 60, h: 3600, d: 86400, M: 30 * 86400, y: 365 * 86400 };

/** "now-3h" and "now/d" as a number of seconds until now. */
function periodOf(range: string, now: number): number {
  const [, count, unit = 'h'] = /^now-(\d+)([mhdMy])$/.exec(range) ?? [];
  return count === undefined ? (now % 86400) + 60 : Number(count) * (seconds[unit] ?? 3600);
}

const points = 120;

interface Line {
  name: string;
  color: string;
  values: number[];
}

function drawing(lines: Line[]): string {
  const top = Math.max(...lines.flatMap(({ values }) => values), 0.001) * 1.1;
  const paths = lines.map(({ color, values }) => {
    const places = values.map((value, place) => `${place * 7},${(150 - (150 * value) / top).toFixed(1)}`);
    return `<polyline points="${places.join(' ')}" fill="none" stroke="${color}" stroke-width="2"/>`;
  });
  return `<svg viewBox="0 0 833 160" preserveAspectRatio="none">${paths.join('')}</svg>`;
}

function panelMarkup({ world, query }: Call, { title, visualization_type, metrics }: GrafanaPanel): string {
  const now = world.clock.now();
  const period = periodOf(query.get('from') ?? 'now-3h', now);
  const lines = metrics.flatMap(({ service_id, metric, color, Host }): Line[] => {
    const service = world.service(service_id);
    const all = service ? metricsOf(world, service) : [];
    const place = all.findIndex(({ name }) => name === metric);
    const measured = all[place];
    if (!service || !measured) return [];
    const times = Array.from({ length: points }, (_, point) => now - period + (point * period) / (points - 1));
    const values = times.map((time) => valueAt(world, service, measured, place, Math.floor(time)));
    return [{ name: `${Host.hostname} ${metric}`, color: color || 'rgb(115, 191, 105)', values }];
  });
  const isGraph = visualization_type === Chart.timeseries || visualization_type === Chart.barchart;
  const figures = lines.map(({ color, values }) => `<b style="color:${escapeHtml(color)}">${values.at(-1)}</b>`);
  const legend = lines.map(({ name, color }) => `<li style="color:${escapeHtml(color)}">${escapeHtml(name)}</li>`);
  const body = isGraph ? drawing(lines) : figures.join('');
  return `<section><h2>${escapeHtml(title)}</h2>${body}<ul>${legend.join('')}</ul></section>`;
}

/** The dashboard that the server has made for a host. */
function hostMarkup({ world }: Call, name: string): string {
  const now = world.clock.now();
  const panels = ['CPU', 'Memory', 'Network'].map((title) => {
    const values = Array.from({ length: points }, (_, place) => curve(name + title, now - 9000 + place * 75, 900));
    return `<section><h2>${title}</h2>${drawing([{ name: title, color: '#73bf69', values }])}</section>`;
  });
  return panels.map((panel) => `<div>${panel}</div>`).join('');
}

const style = `body{background:#111217;color:#ccccdc;font:14px sans-serif;margin:16px}
div{display:flex;gap:12px;margin-bottom:12px}section{background:#181b1f;flex:1;min-width:0;padding:8px 12px}
svg{width:100%;height:160px}h2{font-size:14px;margin:0 0 8px}b{display:block;font-size:40px;text-align:center}
ul{display:flex;gap:16px;list-style:none;margin:8px 0 0;padding:0;font-size:12px}`;

/** A page as a graph server behind this one would send it: it refuses to be framed by others and needs the key. */
export function grafanaPage(call: Call): FileAnswer {
  const name = call.path.split('/').at(-1) ?? '';
  const [, dashboard] = /^userdashboard-(\d+)$/.exec(name) ?? [];
  const rows = dashboard === undefined ? [] : found(userdashboardIn(call, Number(dashboard)).synchronised);
  const content = dashboard
    ? rows.map((row) => `<div>${row.map((panel) => panelMarkup(call, panel)).join('')}</div>`).join('')
    : hostMarkup(call, name);
  const html = `<!doctype html><meta charset="utf-8"><title>${escapeHtml(name)}</title><style>${style}</style><p>Signed in as ${call.user.firstname}</p>${content}`;
  return new FileAnswer('text/html; charset=utf-8', html, { 'X-Frame-Options': 'deny' });
}
