import type { ChartOptions } from '../../../shared/charts/chart.component';
import type { AvailabilityLogEntry } from './autoreport-widget.records';

export interface AvailabilityBar {
  /** Of its category. */
  name: string;
  value: number;
  label: { value: string; text: string };
}

export const usualColour = '#5856d6';

/** From red at the report's minimum to green at 100 %, both in percent. */
export function getBackgroundColor(value: number, minimum: number): string {
  let hue = 120;
  if (value < 100 && value < minimum) hue = 0;
  else if (value < 100 && value >= minimum) {
    hue = Math.min(Math.floor(((value - minimum) / (100 - minimum)) * 120), 120);
  }
  return `hsl(${hue},100%,40%)`;
}

export const barsOf = (log: readonly AvailabilityLogEntry[], inPercent: boolean): AvailabilityBar[] =>
  log.map((entry) => {
    const text = entry.last_update_human;
    if (inPercent) {
      const percent = `${entry.determined_availability_percent}%`;
      return { name: percent, value: entry.determined_availability_percent, label: { value: percent, text } };
    }
    const hours = entry.determined_availability_time_human;
    return { name: `${hours} - ${text}`, value: entry.determined_availability_time, label: { value: hours, text } };
  });

/** Nothing leaves the scale to the chart. */
export function upperBound(bars: readonly AvailabilityBar[], inPercent: boolean): number | undefined {
  if (bars.length === 0) return undefined;
  return inPercent ? 100 : Math.max(...bars.map(({ value }) => value)) || undefined;
}

/** As elements: what they say comes from the server. */
function tooltipOf({ value, text }: AvailabilityBar['label']): HTMLElement {
  const tooltip = document.createElement('div');
  const figure = document.createElement('b');
  figure.textContent = value;
  const icon = document.createElement('i');
  icon.className = 'fa-solid fa-calendar-day';
  tooltip.append(figure, document.createElement('br'), icon, ` ${text}`);
  return tooltip;
}

/** White bars without axes, on the colour of the card. */
export const sparkline = (bars: readonly AvailabilityBar[], max: number | undefined): ChartOptions => ({
  grid: { top: 0, right: 0, bottom: 0, left: 0 },
  xAxis: { type: 'category', show: false, data: bars.map(({ name }) => name) },
  yAxis: { type: 'value', show: false, min: 0, ...(max ? { max } : {}) },
  tooltip: {
    trigger: 'axis',
    appendTo: 'body',
    formatter: (shown) => {
      const label = bars[[shown].flat()[0]?.dataIndex ?? -1]?.label;
      return label ? tooltipOf(label) : '';
    },
  },
  series: [{ type: 'bar', itemStyle: { color: '#FFFFFF' }, data: bars.map(({ value }) => value) }],
});
