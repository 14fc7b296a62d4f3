import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { HostHeadingComponent } from './host-heading.component';

it('names a host that the core doesn’t know yet: an error there would take all later rows away', async () => {
  const row = { Service: { hostname: 'web01' }, Host: { id: 1, address: '10.0.0.1' } };
  const screen = await openScreen(HostHeadingComponent, { inputs: { row, showsState: true } });
  expect(screen.element.textContent).toContain('web01');
});
