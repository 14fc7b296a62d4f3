import type { EChartsOption } from 'echarts';

type Formatter = (...parameters: unknown[]) => unknown;
interface HasTooltip {
  tooltip?: unknown;
}

/** Line breaks stay; everything else of the text is shown as it stands. */
function asText(text: string): HTMLElement {
  const element = document.createElement('div');
  element.style.whiteSpace = 'pre-line';
  element.textContent = text;
  return element;
}

function withSafeFormatter<Part extends HasTooltip>(part: Part): Part {
  const tooltip = part.tooltip as { formatter?: unknown } | undefined;
  if (typeof tooltip?.formatter !== 'function') return part;
  const formatter = tooltip.formatter as Formatter;
  const safe: Formatter = (...parameters) => {
    const content = formatter(...parameters);
    return typeof content === 'string' ? asText(content) : content;
  };
  return { ...part, tooltip: { ...tooltip, formatter: safe } };
}

/**
 * The chart library takes what a tooltip's function returns as markup, and the names in it come from whoever named a
 * host. Here a returned text is text; who wants more returns an element.
 */
export function safeTooltips(options: EChartsOption): EChartsOption {
  const { series } = options;
  const safe = withSafeFormatter(options as HasTooltip) as EChartsOption;
  if (!series) return safe;
  const list = (Array.isArray(series) ? series : [series]) as HasTooltip[];
  return { ...safe, series: list.map(withSafeFormatter) as EChartsOption['series'] };
}
