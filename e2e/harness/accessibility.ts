import axe from 'axe-core';
import type { Page } from 'playwright/test';

/** Rows of a list are alike: a few of them tell as much as a thousand, in a hundredth of the time. */
const fewRows = '.row-line:nth-of-type(n + 8) { display: none !important; }';

/** Begins a walk: the frame around the screens is looked at with the first of them only. */
async function prepare(page: Page): Promise<string> {
  if (await page.evaluate(() => 'axe' in globalThis)) return '#mainContentContainer';
  await page.evaluate(axe.source);
  await page.addStyleTag({ content: fewRows });
  return 'body';
}

/** Colours that are on their way to the other theme would be measured halfway. */
async function switchTheme(page: Page): Promise<void> {
  await page.evaluate(() => {
    for (const element of [document.documentElement, document.body]) element.classList.toggle('dark-theme');
    // Transitions begin when the styles are asked for
    void document.body.offsetHeight;
    for (const change of document.getAnimations()) if (change instanceof CSSTransition) change.finish();
  });
}

/** What hinders somebody who can't use a mouse or sees little; lighter findings are left out. */
const violations = (page: Page, place: string, rules?: string[]): Promise<string[]> =>
  page.evaluate(
    async ([place, rules]) => {
      const tool = (globalThis as unknown as { axe: typeof axe }).axe;
      // The colours of code are a language of their own
      const found = await tool.run(
        { include: [place], exclude: ['.cm-editor'] },
        {
          resultTypes: ['violations'],
          ...(rules && { runOnly: { type: 'rule' as const, values: rules } }),
        },
      );
      return found.violations
        .filter(({ impact }) => impact === 'serious' || impact === 'critical')
        .map(({ id, nodes }) => {
          const examples = nodes.slice(0, 3).map(({ html, any }) => `${html.slice(0, 160)} ${any[0]?.message ?? ''}`);
          return `${id}: ${examples.join(' | ')}`;
        });
    },
    [place, rules] as const,
  );

/** In both themes, which differ in colours only. */
export async function accessibilityFaults(page: Page): Promise<string[]> {
  const place = await prepare(page);
  const inOneTheme = await violations(page, place);
  await switchTheme(page);
  const inTheOther = await violations(page, place, ['color-contrast']);
  await switchTheme(page);
  return [...inOneTheme, ...inTheOther];
}
