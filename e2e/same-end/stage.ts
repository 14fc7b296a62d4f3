import { chromium, type Browser, type BrowserContext, type Page } from 'playwright';
import { findChromium, sandboxFlags } from '../../standin/desktop/chromium';
import { builtFrontEnd, FrontEnd } from './front-end';
import type { Outcome, Plan } from './steps';

/** A page lives for less than a second: its scripts aren't worth being translated with care. */
const saving = ['--js-flags=--no-maglev,--no-turbofan,--max-old-space-size=400'];

/** The built front end, for which each player has a browser, a clock and a server of its own. */
export class Stage {
  private readonly players: Player[] = [];

  private constructor(private readonly frontEnd: FrontEnd) {}

  static async open(folder = builtFrontEnd): Promise<Stage> {
    return new Stage(await FrontEnd.serve(folder));
  }

  player(): Player {
    const player = new Player(this.frontEnd);
    this.players.push(player);
    return player;
  }

  async close(): Promise<void> {
    await Promise.all(this.players.map((player) => player.rest()));
    this.frontEnd.stop();
  }
}

/** How long a run may really take: one that never ends is a fault of the page. */
const patience = 180_000;
/** Pages leave something behind in their browser. */
const runsOfBrowser = 30;

interface PlayingWindow {
  play(script: string, plan: Plan): Promise<Outcome[]>;
}

/** Plays one run after the other, each in a fresh page. */
export class Player {
  private runs = 0;
  private browser?: Browser;
  private page?: Page;

  constructor(private readonly frontEnd: FrontEnd) {}

  async play(plan: Plan): Promise<Outcome[]> {
    if (++this.runs % runsOfBrowser === 0) await this.rest();
    const page = (this.page ??= await this.start());
    let timer: NodeJS.Timeout | undefined;
    const limit = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error('The page never came to rest')), patience);
    });
    try {
      return await Promise.race([this.playIn(page, plan), limit]);
    } catch (error) {
      await this.rest();
      throw error;
    } finally {
      clearTimeout(timer);
    }
  }

  /** The next run begins with a new browser. */
  async rest(): Promise<void> {
    const { browser } = this;
    this.browser = this.page = undefined;
    await browser?.close();
  }

  private async playIn(page: Page, plan: Plan): Promise<Outcome[]> {
    await page.goto(this.frontEnd.address);
    return page.evaluate(([script, whole]) => (window as unknown as PlayingWindow).play(script, whole), [
      this.frontEnd.script,
      plan,
    ] as const);
  }

  private async start(): Promise<Page> {
    const executablePath = findChromium();
    this.browser = await chromium.launch({
      ...(executablePath && { executablePath }),
      args: [...sandboxFlags(), ...saving],
    });
    const page = await quietPage(await newContext(this.browser));
    const { keyboard } = page;
    // Of letters that its own layout lacks, the browser only gets the text
    const strike = (key: string): Promise<void> => (key.length > 1 ? keyboard.press(key) : keyboard.type(key));
    await page.exposeFunction('strike', strike);
    return page;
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
