import { openScreen } from '../../testing/screen';
import { HostdependenciesTreeComponent } from './hostdependencies-tree.component';

it('shows the states of a moment ago again when the page is refreshed, and says when they are old', async () => {
  const path = '/hostdependencies/dependencyTree/7.json';
  const empty = { hostdependenciesTree: { nodes: [], connections: [] } };
  const inputs = { hostId: 7, lastUpdated: new Date(0) };
  const screen = await openScreen(HostdependenciesTreeComponent, { inputs, answers: { [path]: empty } });
  await screen.change({ lastUpdated: new Date(1) });
  await screen.answer(path, null, 500);
  expect(screen.element.textContent).toContain('Not up to date since');
});
