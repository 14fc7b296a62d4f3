/** What a canvas needs of the page's look: canvases know no style sheets. */
export interface ChartColours {
  ink: string;
  muted: string;
  line: string;
  surface: string;
  accent: string;
  font: string;
  isDark: boolean;
}

/** Reads the colours that the theme gives an element now. */
export function chartColours(element: Element): ChartColours {
  const style = getComputedStyle(element);
  const token = (name: string): string => style.getPropertyValue(name).trim();
  return {
    ink: token('--vtx-ink'),
    muted: token('--vtx-ink-muted'),
    line: token('--vtx-line'),
    surface: token('--vtx-surface'),
    accent: token('--vtx-accent'),
    font: style.fontFamily,
    isDark: style.colorScheme === 'dark',
  };
}
