import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from '../harness/fixtures';

test('an export of a page is saved among the downloads and replaces no earlier one', async ({ client }) => {
  await client.start();
  const page = await client.page();
  await page.waitForURL(/#\/users\/login/);
  const saved = () => (existsSync(client.downloads) ? readdirSync(client.downloads).sort() : []);
  for (const [content, files] of [
    ['first', ['hosts.csv']],
    ['second', ['hosts (1).csv', 'hosts.csv']],
  ] as const) {
    await page.evaluate((text) => {
      const link = document.createElement('a');
      link.href = URL.createObjectURL(new Blob([text], { type: 'text/csv' }));
      link.download = 'hosts.csv';
      link.click();
    }, content);
    await expect.poll(saved).toEqual(files);
    await expect.poll(() => readFileSync(join(client.downloads, files[0]), 'utf8')).toBe(content);
  }
});
