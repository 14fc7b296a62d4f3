import { expect, test } from '../harness/fixtures';

test('a wall turns through its maps, and tells what is behind an element', async ({ signedIn: page }) => {
  await page.evaluate(() => (location.hash = '#/map_module/mapeditors/view/2/false/2,1/6'));
  const heading = page.locator('vtx-mapeditors-view vtx-page > header');
  await expect(heading).toContainText('Sites');
  // the server draws it for the operator's key only
  const summaryIcon = page.locator('vtx-map-summary-item img').first();
  await expect.poll(() => summaryIcon.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0);
  await expect(summaryIcon).toHaveAttribute('src', /getHostAndServiceStateSummaryIcon/);

  await expect(heading).toContainText('Frankfurt data centre');
  await page.getByRole('button', { name: 'Fullscreen' }).click();
  await expect(page).toHaveURL(/view\/1\/true\/2,1\/6$/);
  await expect(heading).toContainText('Sites');
  await page.getByRole('button', { name: 'Leave fullscreen' }).click();

  await page.evaluate(() => (location.hash = '#/map_module/mapeditors/view/1'));
  // a line there has the name of its service, which begins alike
  await page.getByRole('link', { name: 'fra-rt-01', exact: true }).hover();
  const summary = page.locator('vtx-map-summary-toaster');
  await expect(summary).toContainText('Summary Output');
  await expect(summary.getByRole('link', { name: 'fra-rt-01' })).toBeVisible();
});
