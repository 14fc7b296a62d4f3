import { openScreen } from '../../testing/screen';
import { SystemHealthUsersEditComponent } from './system-health-users-edit.component';

it('asks again who can be chosen after somebody was added', async () => {
  const choice = '/systemHealthUsers/loadUsers.json';
  const screen = await openScreen(SystemHealthUsersEditComponent, {
    answers: { [choice]: { users: [{ key: 3, value: 'Ada' }] } },
  });
  await screen.click('Create another');
  await screen.click('Create system health user');
  const sent = await screen.answer('/systemHealthUsers/add.json', { systemHealthUser: { id: 9 } });
  const switches = { notify_on_recovery: 1, notify_on_warning: 1, notify_on_critical: 1 };
  expect(sent).toEqual({ SystemHealthUser: { user_ids: [], ...switches } });
  await screen.answer(choice, { users: [] });
});
