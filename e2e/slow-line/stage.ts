import { chromium, type Browser, type BrowserContext, type Page } from 'playwright';
import { findChromium, sandboxFlags } from '../../standin/desktop/chromium';
import { builtFrontEnd, FrontEnd } from './front-end';
import type { Outcome, Plan } from './steps';

/** A page lives for less than a second: its scripts aren't worth being translated with care. */
const saving = ['--js-flags=--no-maglev,--no-turbofan,--max-old-space-size=400'];

/** A browser with the built front end, in which each run has a page, a clock and a server of its own. */
export class Stage {
  private constructor(
    private readonly browser: Browser,
    private readonly frontEnd: FrontEnd,
  ) {}

  static async open(folder = builtFrontEnd): Promise<Stage> {
    const frontEnd = await FrontEnd.serve(folder);
    const browser = await chromium.launch({
      ...(findChromium() && { executablePath: findChromium()! }),
      args: [...sandboxFlags(), ...saving],
    });
    return new Stage(browser, frontEnd);
  }

  player(): Promise<Player> {
    return Player.start(this.browser, this.frontEnd);
  }

  async close(): Promise<void> {
    await this.browser.close();
    this.frontEnd.stop();
  }
}

/** How long a run may really take: one that never ends is a fault of the page. */
const patience = 180_000;
/** Pages leave something behind in their browser process. */
const runsOfContext = 30;

interface PlayingWindow {
  play(script: string, plan: Plan): Promise<Outcome[]>;
}

/** Plays one run after the other, each in a fresh page. */
export class Player {
  private runs = 0;

  private constructor(
    private readonly browser: Browser,
    private readonly frontEnd: FrontEnd,
    private context: BrowserContext,
    private page: Page,
  ) {}

  static async start(browser: Browser, frontEnd: FrontEnd): Promise<Player> {
    const context = await newContext(browser);
    return new Player(browser, frontEnd, context, await quietPage(context));
  }

  async play(plan: Plan): Promise<Outcome[]> {
    if (++this.runs % runsOfContext === 0) await this.renew();
    await this.page.goto(this.frontEnd.address);
    const outcome = this.page.evaluate(([script, whole]) => (window as unknown as PlayingWindow).play(script, whole), [
      this.frontEnd.script,
      plan,
    ] as const);
    let timer: NodeJS.Timeout | undefined;
    const limit = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error('The page never came to rest')), patience);
    });
    try {
      return await Promise.race([outcome, limit]);
    } catch (error) {
      outcome.catch(() => undefined);
      await this.renew();
      throw error;
    } finally {
      clearTimeout(timer);
    }
  }

  private async renew(): Promise<void> {
    await this.context.close();
    this.context = await newContext(this.browser);
    this.page = await quietPage(this.context);
  }
}

const newContext = (browser: Browser): Promise<BrowserContext> =>
  browser.newContext({
    viewport: { width: 1400, height: 1600 },
    timezoneId: 'Europe/Berlin',
    locale: 'en-US',
    reducedMotion: 'reduce',
  });

/** Nobody looks at the pictures: the browser draws none of a window that is put away. */
async function quietPage(context: BrowserContext): Promise<Page> {
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  const { windowId } = await session.send('Browser.getWindowForTarget');
  await session.send('Browser.setWindowBounds', { windowId, bounds: { windowState: 'minimized' } });
  await session.detach();
  return page;
}
