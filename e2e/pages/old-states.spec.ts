import type { Page } from 'playwright/test';
import { expect, test } from '../harness/fixtures';

// What the server shows changes by the test alone
test.use({ serverParameters: ['--freeze', '1798600000'] });

/** Timers that began before go on by the real clock: to them, the time that a test lets pass is a sleep of the computer. */
async function startWithClock(page: Page): Promise<void> {
  await page.clock.install();
  await page.reload();
  await page.locator('vtx-dashboards-index').waitFor();
}

test('left alone for half an hour and through a sleep, no page shows an old state without its age', async ({
  signedIn: page,
  server,
}) => {
  const name = 'fra-rt-01';
  const report = (state: 0 | 1) => server.control('state', { object: name, state });
  const pass = async (seconds: number): Promise<void> => {
    for (let passed = 0; passed < seconds; passed += 15) await page.clock.runFor(15_000);
  };
  await startWithClock(page);

  await page.evaluate(() => (location.hash = '#/hosts/index'));
  const row = page.getByRole('row').filter({ has: page.getByRole('link', { name, exact: true }) });
  await expect(row).toContainText('OK');
  // The header has the numbers of the rows before they change: on a busy machine its question could come after that
  const [question] = await Promise.all([page.waitForRequest(/menustats/), page.clock.runFor(30_000)]);
  await question.response();
  await report(1);
  const refresh = page.getByRole('button', { name: 'Refresh: there are newer states' });
  await expect(refresh).toHaveCount(0);
  await pass(30);
  await expect(refresh).toBeVisible();
  await pass(30 * 60);
  await expect(page.getByText(/^as of \d\d:\d\d$/)).toBeVisible();
  await expect(row, 'no row moves by itself').toContainText('OK');
  await page.clock.fastForward(3_600_000);
  await page.clock.runFor(6000);
  await expect(row).toContainText('CRITICAL');
  await expect(refresh).toHaveCount(0);

  await row.getByRole('link', { name, exact: true }).click();
  const header = page.locator('vtx-object-header');
  await expect(header).toContainText('Down');
  await report(0);
  await pass(75);
  await expect(header).toContainText('Up');
  await report(1);
  await page.clock.fastForward(3_600_000);
  await page.clock.runFor(6000);
  await expect(header).toContainText('Down');
  await server.switch({ path: '*', drop: true });
  await pass(75);
  await expect(page.getByText('Not up to date since').first()).toBeVisible();
});

test('a sign-in that ends in the middle of the work comes back to it, with all that was typed', async ({
  signedIn: page,
  server,
}) => {
  await startWithClock(page);
  await page.evaluate(() => (location.hash = '#/commands/add'));
  await page.getByLabel('Name', { exact: true }).fill('check_tape');
  // Until it is noticed: the clock's jump can send two questions at once, and the second one gives up the first
  await server.switch({ path: '/angular/menustats', status: 401 });
  await page.clock.runFor(31_000);
  await page.waitForURL(/#\/users\/login/);
  await server.control('clear');
  await page.clock.runFor(61_000);
  await page.waitForURL(/#\/commands\/add/);
  await expect(page.getByText('What you entered before is here again, not saved yet.')).toBeVisible();
  await expect(page.getByLabel('Name', { exact: true })).toHaveValue('check_tape');
});
