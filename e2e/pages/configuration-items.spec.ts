import { existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from '../harness/fixtures';

test('what an import would change is shown before anything changes', async ({ signedIn: page, client, server }) => {
  const open = async (route: string): Promise<void> => {
    await page.waitForURL(/#\//);
    await page.evaluate((hash) => (location.hash = hash), `#/${route}`);
  };
  const choose = async (field: string, option: string): Promise<void> => {
    await page.getByLabel(field, { exact: true }).click();
    await page.getByRole('option', { name: option, exact: true }).click();
    await page.keyboard.press('Escape');
  };
  await open('import_module/configurationitems/export');
  await choose('Commands', 'check-ssh');
  await choose('Contacts', 'Oksana Kovalenko');
  await page.getByRole('button', { name: 'Export configuration items' }).click();
  const files = (): string[] => (existsSync(client.downloads) ? readdirSync(client.downloads) : []);
  await expect.poll(files).toEqual([expect.stringMatching(/^export-[\d-]{19}\.json$/)]);

  await open('commands/edit/3');
  const line = page.locator('#commandLine');
  await expect(line).toHaveValue(/check_ssh/);
  const exported = await line.inputValue();
  const changed = '$USER1$/check_ssh -4 -p $ARG1$ $HOSTADDRESS$';
  await page.locator('.cm-content').fill(changed);
  await page.getByRole('button', { name: 'Update command' }).click();
  await page.waitForURL(/configurationitems\/export/);

  await open('import_module/configurationitems/import');
  await page.locator('input[type=file]').setInputFiles(join(client.downloads, files()[0]!));
  await expect(page.getByText('Possible dangerous changes detected')).toBeVisible();
  const current = page.getByRole('list', { name: 'Current configuration' });
  const after = page.getByRole('list', { name: 'New configuration after import' });
  await expect(current).toHaveText(`command_line:${changed}`);
  await expect(after).toContainText(exported);
  expect(await server.log('/import_module/configurationitems/launch_import')).toEqual([]);

  await page.getByRole('button', { name: 'Start import anyway' }).click();
  await expect(page.getByText('Import finished successfully')).toBeVisible();
  await open('commands/edit/3');
  await expect(line).toHaveValue(exported);
});
