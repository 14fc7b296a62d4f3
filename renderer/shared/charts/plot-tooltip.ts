import type uPlot from 'uplot';

export interface TooltipContent {
  heading: string;
  rows: { colour: string; name: string; value: string }[];
}

function element(className: string, text = ''): HTMLElement {
  const created = document.createElement('span');
  created.className = className;
  created.textContent = text;
  return created;
}

function contentOf({ heading, rows }: TooltipContent): HTMLElement[] {
  return [
    element('vtx-plot-tooltip-heading', heading),
    ...rows.flatMap(({ colour, name, value }) => {
      const marker = element('vtx-plot-tooltip-marker');
      marker.style.background = colour;
      const amount = element('vtx-plot-tooltip-value', value);
      return [marker, element('vtx-plot-tooltip-name', name), amount];
    }),
  ];
}

/** A box beside the cursor with what the plot shows at that time. Names are shown as text, whatever they hold. */
export function plotTooltip(describe: (plot: uPlot, index: number) => TooltipContent): uPlot.Plugin {
  const box = element('vtx-plot-tooltip');
  box.hidden = true;
  const follow = (plot: uPlot): void => {
    const { left = -1, idx } = plot.cursor;
    box.hidden = left < 0 || idx == null;
    if (box.hidden) return;
    box.replaceChildren(...contentOf(describe(plot, idx!)));
    const room = plot.over.clientWidth;
    const beside = left + 16 + box.offsetWidth > room ? left - 16 - box.offsetWidth : left + 16;
    box.style.transform = `translate(${Math.max(0, beside)}px, 8px)`;
  };
  return { hooks: { init: (plot) => plot.over.append(box), setCursor: follow } };
}
