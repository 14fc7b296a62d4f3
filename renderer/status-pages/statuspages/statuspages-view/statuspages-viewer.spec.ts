import { expect, it } from 'vitest';
import { openScreen } from '../../../testing/screen';
import { StatuspagesViewerComponent } from './statuspages-viewer';

const show = (Statuspage: object) =>
  openScreen(StatuspagesViewerComponent, {
    inputs: { statuspageId: 1 },
    answers: { '/statuspages/view/1.json': { Statuspage } },
  });

it('says so when the answer lacks the page', async () => {
  const screen = await show({});
  expect(screen.element.textContent).toContain('The data could not be loaded.');
  screen.leave();
});

it('shows lists that the server wrote as records with gaps in their numbers', async () => {
  const downtime = { authorName: 'Ada', scheduledStartTime: '', scheduledEndTime: '', commentData: 'New disks' };
  const orders = { type: 'service', id: 3, name: 'Orders', cumulatedColorId: 0, downtimeData: { 4: downtime } };
  const screen = await show({
    statuspage: { name: 'Shop', showDowntimes: true },
    groupedItems: { 2: { group: 'Web', items: { 1: orders } } },
  });
  await screen.click('1 current maintenances');
  expect(screen.text('section')).toMatch(/^Web *Orders.*New disks$/);
  screen.leave();
});
