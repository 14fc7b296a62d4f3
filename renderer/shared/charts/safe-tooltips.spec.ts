import { describe, expect, it } from 'vitest';
import type { ChartOptions } from './chart.component';
import { safeTooltips } from './safe-tooltips';

describe('tooltips of charts', () => {
  const name = 'db<img src=x onerror=alert(1)>';
  const formatter = () => name;

  it.each([
    ['the chart', { tooltip: { formatter } }, (safe: Shape) => safe.tooltip],
    ['a series', { series: { type: 'pie', tooltip: { formatter } } }, (safe: Shape) => safe.series?.[0]?.tooltip],
  ])('show the names in a text of %s as text', (_place, options, tooltipOf) => {
    const content = tooltipOf(safeTooltips(options as ChartOptions) as Shape)?.formatter?.();
    expect(content).toBeInstanceOf(HTMLElement);
    expect((content as HTMLElement).textContent).toBe(name);
    expect((content as HTMLElement).children).toHaveLength(0);
  });
});

interface Tooltip {
  formatter?: () => unknown;
}

interface Shape {
  tooltip?: Tooltip;
  series?: { tooltip?: Tooltip }[];
}
