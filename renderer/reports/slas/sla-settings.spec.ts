import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { SlaSettingsIndexComponent } from './sla-settings-index.component';

const path = '/sla_module/sla_settings/index.json';

it.each([
  ['refuses', null, 500],
  ['answers something else', {}, 200],
])('can’t save the usual storage age over a stored one when the server %s', async (_case, body, status) => {
  const screen = await openScreen(SlaSettingsIndexComponent, {});
  await screen.answer(path, body, status);
  await screen.click('Save');
  screen.page.http.verify();
  await screen.click('Try again');
  const stored = { sla_settings: { max_age: 260, id: 1 } };
  await screen.answer(path, stored);
  await screen.click('Save');
  // It reads again what a colleague may have saved meanwhile
  await screen.answer(path, stored);
  expect(await screen.answer(path, {})).toEqual({ max_age: 260, id: 1 });
});
