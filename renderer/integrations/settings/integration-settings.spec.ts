import { openScreen } from '../../testing/screen';
import { MsteamssettingsIndexComponent, SettingsEditComponent } from '../paging-and-chat/paging-and-chat.screens';

it('sends the record alone, also after a save whose answer holds none', async () => {
  const path = '/msteams_module/MSTeamsSettings/index.json';
  const settings = { webhook_url: 'https://office.example/hook', use_proxy: 1 };
  const screen = await openScreen(MsteamssettingsIndexComponent, { answers: { [path]: { teamsSettings: settings } } });
  await screen.click('Save configuration');
  await screen.answer(path, { success: true });
  await screen.click('Save configuration');
  expect(await screen.answer(path, { success: true })).toEqual(settings);
});

it('shows what the server has stored, and keeps what was typed while it did so', async () => {
  const path = '/pagerduty_module/settings/edit.json';
  const settings = { api_key: 'a', integration_key: 'b', api_url: 'https://events.example/' };
  const screen = await openScreen(SettingsEditComponent, {
    answers: { [path]: { settings: { PagerdutySettings: settings } } },
  });
  await screen.click('Save');
  await screen.fill('API Key', 'newer');
  const sent = await screen.answer(path, { settings: { ...settings, api_url: 'https://events.example' } });
  expect(sent).toEqual({ PagerdutySettings: settings });
  expect(screen.field('API Key').value).toBe('newer');
  expect(screen.field('API URL').value).toBe('https://events.example');
});
