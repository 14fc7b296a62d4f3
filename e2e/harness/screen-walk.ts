import { expect, type Page } from 'playwright/test';
import type { SampleServer } from './server';

const errorPage = /^#\/error\/40[34]$/;

/** Goes from screen to screen in one running client and collects what is wrong on each: the first fault alone tells too little. */
export class ScreenWalk {
  /** The server's paths that were asked for since this was last cleared. */
  readonly asked = new Set<string>();
  private readonly found: Record<string, string[]> = {};
  private readonly faults: (string | Promise<string>)[] = [];
  private lastChange = Date.now();

  private constructor(
    private readonly page: Page,
    server: SampleServer,
  ) {
    page.on('request', (request) => {
      if (request.url().startsWith(server.address)) this.asked.add(new URL(request.url()).pathname);
    });
    for (const event of ['request', 'requestfinished', 'requestfailed'] as const) {
      page.on(event as 'request', () => void (this.lastChange = Date.now()));
    }
    this.watchFaults();
  }

  static async start(page: Page, server: SampleServer): Promise<ScreenWalk> {
    const walk = new ScreenWalk(page, server);
    await walk.rest();
    return walk;
  }

  /** Doesn't wait for anything. */
  async go(address: string): Promise<void> {
    await this.page.evaluate((hash) => void (location.hash = hash), `#/${address}`);
  }

  async open(address: string): Promise<void> {
    await this.go(address);
    await this.rest();
  }

  place(): Promise<string> {
    return this.page.evaluate(() => location.hash);
  }

  async isAtErrorPage(): Promise<boolean> {
    return errorPage.test(await this.place());
  }

  /** Until the page has had no request for a moment; long polls and slow answers don't hold it up. */
  async rest(): Promise<void> {
    const start = Date.now();
    this.lastChange = start;
    while (Date.now() - this.lastChange < 150 && Date.now() - start < 3000) await this.page.waitForTimeout(30);
  }

  /** A busy machine may need a moment to draw what has arrived. */
  isBlank(): Promise<boolean> {
    return this.page
      .waitForFunction(
        () => {
          const content = document.getElementById('mainContentContainer');
          return content?.innerText.trim() || content?.querySelector('img, canvas, svg, iframe, input');
        },
        undefined,
        { timeout: 30_000 },
      )
      .then(
        () => false,
        () => true,
      );
  }

  /** Lists whose rows have more or fewer cells than there are headings: each value stands below another one's name. */
  async shiftedLists(): Promise<string[]> {
    const isLoading = this.page.locator('vtx-table-loader').first();
    await isLoading.waitFor({ state: 'detached', timeout: 5000 }).catch(() => undefined);
    return this.page.evaluate(() =>
      [...document.querySelectorAll('vtx-list-table')].flatMap((list) => {
        const widthOf = (cells: NodeListOf<Element> | undefined) =>
          [...(cells ?? [])]
            .filter((cell) => getComputedStyle(cell).display !== 'none')
            .reduce((sum, cell) => sum + Number(cell.getAttribute('aria-colspan') ?? 1), 0);
        const headings = widthOf(list.querySelectorAll('.head [role=columnheader]'));
        const row = list.querySelector('.row-line');
        const cells = widthOf(row?.querySelectorAll('[role=cell]'));
        return row && cells !== headings ? [`A row has ${cells} cells below ${headings} headings`] : [];
      }),
    );
  }

  /** Notes what the page has reported since the last call, and these faults. */
  async note(address: string, faults: readonly string[] = [], circumstance = ''): Promise<void> {
    const all = [...(await Promise.all(this.faults.splice(0))), ...faults];
    if (all.length > 0) (this.found[address] ??= []).push(...all.map((fault) => circumstance + fault));
  }

  check(): void {
    expect(this.found).toEqual({});
  }

  /** Everything but the requests that are meant to fail. */
  private watchFaults(): void {
    this.page.on('pageerror', (error) => this.faults.push(error.stack ?? error.message));
    this.page.on('console', (message) => {
      // Something that the page's own policy keeps out: it must be allowed there, or it isn't meant to be
      if (message.text().includes('Content Security Policy')) return void this.faults.push(message.text());
      if (message.type() !== 'error' || !message.text().startsWith('ERROR')) return;
      // The text alone names only the error's class
      const told = message.args()[1]?.evaluate((value: Partial<Error> | null) => value?.stack ?? value?.message);
      this.faults.push(Promise.resolve(told).then((text) => text ?? message.text()));
    });
  }
}
