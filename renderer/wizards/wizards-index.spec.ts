import { ListMemory } from '../shared/lists/list-memory';
import { openScreen } from '../testing/screen';
import { WizardsIndexComponent } from './wizards-index.component';

it('has the host again on the way back from a wizard, also when it is not among the first that the server lists', async () => {
  const host = { key: 125, value: 'ham-sw-01' };
  const memory = { open: () => ({ restored: { value: host }, keep: () => undefined }) };
  const screen = await openScreen(WizardsIndexComponent, {
    permissions: ['printermodule.wizards.printer'],
    providers: [{ provide: ListMemory, useValue: memory }],
    answers: { '/wizards/loadHostsByString.json': { hosts: [{ key: 1, value: 'fra-rt-01' }] } },
  });
  expect(screen.text('vtx-select')).toContain('ham-sw-01');
  await screen.choose('Host', 'fra-rt-01');
  expect(screen.text('vtx-select')).toContain('fra-rt-01');
});
