import { expect, it } from 'vitest';
import { openScreen } from '../../../testing/screen';
import { StatuspagesViewerComponent } from './statuspages-viewer';

it('says so when the answer lacks the page', async () => {
  const screen = await openScreen(StatuspagesViewerComponent, {
    inputs: { statuspageId: 1 },
    answers: { '/statuspages/view/1.json': { Statuspage: {} } },
  });
  expect(screen.element.textContent).toContain('The data could not be loaded.');
  screen.leave();
});
