import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { RotationsIndexComponent } from './rotations-index.component';

it('lets a user without the right to a rotation delete it, but not edit it', async () => {
  const rotation = { id: 3, name: 'Wall', interval: 30, allowEdit: false, ids: '', first_id: 0 };
  const screen = await openScreen(RotationsIndexComponent, {
    permissions: ['mapmodule.rotations.edit', 'mapmodule.rotations.delete'],
    answers: { '/map_module/rotations/index.json': { all_rotations: [rotation] } },
  });
  await screen.click('More actions');
  const entries = [...document.querySelectorAll('.vtx-menu-item')].map(({ textContent }) => textContent.trim());
  expect(entries).toEqual(['Delete']);
});
