import { openScreen } from '../../testing/screen';
import { SystemfailuresAddComponent } from './systemfailures-add.component';

const defaults = '/angular/getDowntimeData.json';
const author = { id: 1, fullname: 'Ada Lindqvist' };
const proposal = {
  js_from: '2025 , 3 , 7',
  js_to: '2025, 3, 8',
  from_time: '08:05',
  to_time: '09:00',
  comment: 'Down',
};

it('shows proposed days of one digit, and sends back as written those that nobody has changed', async () => {
  const screen = await openScreen(SystemfailuresAddComponent, {
    answers: { [defaults]: { author, defaultValues: proposal } },
  });
  expect([screen.field('From').value, screen.field('To').value]).toEqual(['2025-03-07', '2025-03-08']);
  await screen.fill('To', '2025-04-09');
  await screen.click('Create system failure');
  const times = { from_time: '08:05', to_time: '09:00' };
  expect(await screen.answer('/systemfailures/add.json', { success: true })).toEqual({
    Systemfailure: { from_date: '2025-3-7', to_date: '2025-04-09', ...times, comment: 'Down', author },
  });
});

it('takes the other defaults where a day can’t be read, and sends no half of one', async () => {
  const screen = await openScreen(SystemfailuresAddComponent, {
    answers: { [defaults]: { author, defaultValues: { ...proposal, js_from: '2025, 3', js_to: null } } },
  });
  expect(['From', 'Start time', 'To', 'Comment'].map((label) => screen.field(label).value)).toEqual([
    '',
    '08:05',
    '',
    'Down',
  ]);
  await screen.click('Create system failure');
  const reason = { _empty: 'Choose a day' };
  const refusal = { error: { from_date: reason, from: reason } };
  expect(await screen.answer('/systemfailures/add.json', refusal, 400)).toMatchObject({
    Systemfailure: { from_date: '', to_date: '' },
  });
  expect(screen.text('.invalid-feedback.d-block')).toBe('Choose a day');
  expect(screen.text('vtx-refusals')).toBe('1 field needs attention');
});
