import { expect, it, vi } from 'vitest';
import { openScreen } from '../../testing/screen';
import { OpenstreetmapIndexComponent } from './openstreetmap-index.component';

const settings = {
  server_url: '',
  reload_interval: 0,
  state_filter: 13,
  hide_empty_locations: 0,
  hide_not_monitored_locations: 1,
};

it('keeps what was chosen before the settings came, beside what they say of the rest', async () => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe(): void {}
      disconnect(): void {}
    },
  );
  const screen = await openScreen(OpenstreetmapIndexComponent);
  const asked = () => {
    const { params } = screen.page.expectRequest('/openstreetmap_module/openstreetmap/index.json').request;
    const names = ['state_filter', 'hide_empty_locations', 'hide_not_monitored_locations'];
    return names.map((name) => Number(params.get(`OpenstreetmapSetting[${name}]`)));
  };
  await screen.click('Unhandled only');
  expect(asked()).toEqual([14, 0, 0]);
  const answer = { settings };
  await screen.answer('/openstreetmap_module/openstreetmap/getAclAndSettings.json', answer);
  expect(asked()).toEqual([14, 0, 1]);

  await screen.click('Filter');
  await screen.click('Reset filter');
  await screen.answer('/openstreetmap_module/openstreetmap/getAclAndSettings.json', answer);
  expect(asked()).toEqual([13, 0, 1]);
});
