import { openScreen } from '../../testing/screen';
import { HostsSharingComponent } from './hosts-sharing.component';

it('leaves a host shared with containers that its user may not see', async () => {
  const path = '/hosts/sharing/7.json';
  const Host = { id: 7, name: 'web01', uuid: 'h', container_id: 2, hosts_to_containers_sharing: { _ids: [2, 3] } };
  const stored = {
    host: { Host },
    primaryContainerPathSelect: [{ key: 2, value: '/root/Berlin' }],
    sharingContainers: [{ key: 4, value: '/root/Riga' }],
  };
  const screen = await openScreen(HostsSharingComponent, { inputs: { id: '7' }, answers: { [path]: stored } });
  await screen.choose('Shared containers', '/root/Riga');
  await screen.click('Update sharing');
  expect(await screen.answerSave(path, { id: 7 })).toMatchObject({
    Host: { hosts_to_containers_sharing: { _ids: [3, 4] } },
  });
});
