import { expect, test } from '../harness/fixtures';

test('a search and a counter by keyboard find what exists, whatever the list showed before, and lead into the result', async ({
  signedIn: page,
}) => {
  const rows = page.locator('.row-line');
  await page.locator('vtx-header-stats .btn-danger').first().click();
  await expect(rows.first()).toBeVisible();
  const search = page.getByLabel('Top search bar');
  await search.fill('fra-rt-01');
  await search.press('Enter');
  await expect(rows).toHaveCount(1);
  await expect(rows.first()).toContainText('fra-rt-01');
  await expect(rows.locator(':focus')).toHaveCount(1);

  // By now the code of the services' list is there, so that the link leads at once
  await page.getByRole('link', { name: /^Critical: \d+/ }).press('Enter');
  await expect(page).toHaveURL(/services\/index/);
  await expect(rows.locator(':focus')).toHaveCount(1);
});

test('in a small window the search opens over the header, ready to type', async ({ signedIn: page }) => {
  await page.setViewportSize({ width: 800, height: 600 });
  await page.locator('vtx-top-search').getByRole('button', { name: 'Search' }).click();
  await page.keyboard.type('fra-rt-01');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/hosts\/index/);
  await expect(page.locator('.row-line')).toHaveCount(1);
});

test('an address from "Share Filter" opens its list with the filter', async ({ signedIn: page }) => {
  await page.evaluate(() => (location.hash = '#/hosts/index?hostname=fra-rt-01&reset=true'));
  await expect(page.locator('.row-line')).toHaveCount(1);
  await page.getByRole('button', { name: 'Save as new filter' }).click();
  await page.getByRole('dialog').getByLabel('Name').fill('Router');
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await page.getByRole('button', { name: 'Share Filter' }).click();
  const address = await page.locator('#bookmarkUrl').inputValue();
  await page.keyboard.press('Escape');
  await page.locator('vtx-header-stats a').first().click();
  await expect(page.locator('.row-line').nth(1)).toBeVisible();
  await page.getByLabel('Top search bar').fill(address);
  await page.keyboard.press('Enter');
  await expect(page.locator('.row-line')).toHaveCount(1);
  await expect(page.locator('.row-line')).toContainText('fra-rt-01');
});
