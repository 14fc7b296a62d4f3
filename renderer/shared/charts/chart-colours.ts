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

/** Reads the colours of the theme that is on the page now. */
export function chartColours(): ChartColours {
  const style = getComputedStyle(document.body);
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
