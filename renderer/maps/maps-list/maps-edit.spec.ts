import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { RotationsEditComponent } from '../rotations/rotations-edit.component';
import { MapsEditComponent } from './maps-edit.component';

const seen = { containers: [{ key: 1, value: '/root' }] };
const rights = { requiredContainers: [], areContainersChangeable: true };

it('saves a map with the satellites of containers that the user can’t see, and with all else that was told of it', async () => {
  const screen = await openScreen(MapsEditComponent, { inputs: { id: '5' }, modules: ['DistributeModule'] });
  const Map = { id: 5, name: 'Plant', title: 'Plant', refresh_interval: 90_000 };
  const stored = {
    ...rights,
    map: { Map: { ...Map, containers: { _ids: [1, 9] }, satellites: { _ids: [3] } }, Site: 7 },
  };
  await screen.answer('/map_module/maps/edit/5.json', stored);
  await screen.answer('/map_module/maps/loadContainers.json', seen);
  const request = screen.page.expectRequest('/containers/loadSatellitesByContainerIds.json');
  expect(request.request.params.getAll('containerIds[]')).toEqual(['1', '9']);
  request.flush({ satellites: [{ key: 3, value: 'North' }] });
  await screen.click('Update map');
  expect(await screen.answerSave('/map_module/maps/edit/5.json', {})).toMatchObject({
    Map: { refresh_interval: 90, containers: { _ids: [1] }, satellites: { _ids: [3] } },
    Site: 7,
  });
});

it('offers a rotation the maps of containers that the user can’t see, until the user chooses others', async () => {
  const screen = await openScreen(RotationsEditComponent, { inputs: { id: '5' } });
  const rotation = { name: 'Wall', interval: 90, containers: [{ id: 1 }, { id: 9 }], maps: [{ id: 3 }] };
  await screen.answer('/map_module/rotations/edit/5.json', { ...rights, rotation });
  await screen.answer('/map_module/rotations/loadContainers.json', {
    containers: [...seen.containers, { key: 2, value: '/root/2' }],
  });
  const asked = (): string[] | null => {
    const request = screen.page.expectRequest('/map_module/rotations/loadMaps.json');
    request.flush({ maps: [{ key: 3, value: 'Plant' }] });
    return request.request.params.getAll('containerIds[]');
  };
  expect(asked()).toEqual(['1', '9']);
  const choice = screen.component['form'].fields.container_id().value;
  // Whoever goes on choosing asks once
  for (const chosen of [[], [2], [1, 2]]) {
    choice.set(chosen);
    await screen.settle();
  }
  await new Promise((done) => setTimeout(done, 500));
  await screen.settle();
  expect(asked()).toEqual(['1', '2']);
});

it('leaves a rotation the order of its maps when another one comes to them', async () => {
  const screen = await openScreen(RotationsEditComponent, { inputs: { id: '5' } });
  const rotation = { name: 'Wall', interval: 90, containers: [{ id: 1 }], maps: [{ id: 3 }, { id: 1 }] };
  await screen.answer('/map_module/rotations/edit/5.json', { ...rights, rotation });
  await screen.answer('/map_module/rotations/loadContainers.json', seen);
  const maps = [1, 2, 3].map((key) => ({ key, value: `Map ${key}` }));
  await screen.answer('/map_module/rotations/loadMaps.json', { maps });
  screen.field('Maps').dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  await screen.settle();
  [...document.querySelectorAll<HTMLElement>('.vtx-option')].at(-1)!.click();
  await screen.click('Update map rotation');
  expect(await screen.answerSave('/map_module/rotations/edit/5.json', {})).toMatchObject({
    Rotation: { Map: [3, 1, 2] },
  });
});

it('saves no maps of the containers that a rotation has just left', async () => {
  const screen = await openScreen(RotationsEditComponent, { inputs: { id: '5' } });
  const rotation = { name: 'Wall', interval: 90, containers: [{ id: 1 }], maps: [{ id: 3 }, { id: 1 }] };
  await screen.answer('/map_module/rotations/edit/5.json', { ...rights, rotation });
  await screen.answer('/map_module/rotations/loadContainers.json', {
    containers: [...seen.containers, { key: 2, value: '/root/2' }],
  });
  const maps = [1, 3].map((key) => ({ key, value: `Map ${key}` }));
  await screen.answer('/map_module/rotations/loadMaps.json', { maps });
  screen.component['form'].fields.container_id().value.set([2]);
  await screen.settle();
  await screen.click('Update map rotation');
  await new Promise((done) => setTimeout(done, 500));
  await screen.settle();
  await screen.answer('/map_module/rotations/loadMaps.json', { maps: maps.slice(0, 1) });
  expect(await screen.answerSave('/map_module/rotations/edit/5.json', {})).toMatchObject({
    Rotation: { container_id: [2], Map: [1] },
  });
});
