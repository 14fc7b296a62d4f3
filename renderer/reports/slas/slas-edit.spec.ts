import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { openScreen } from '../../testing/screen';
import { SlasEditComponent } from './slas-edit.component';
import { freshSla, toSlaForm, toSlaRecord } from './slas.rules';

it.each([
  [7, [2, 1], 4],
  [5, [1], 4],
  [4, [], 4],
  [2, [2], 0],
  [0, [], 0],
])('the stored report format %i is %j with zip %i, and stays what it was', (report_format, formats, zip) => {
  const form = toSlaForm({ ...freshSla(), report_format });
  expect([form.formats, form.zip]).toEqual([formats, zip]);
  expect(toSlaRecord(form).report_format).toBe(report_format);
});

it('sends back a description that the server has as null', () => {
  expect(toSlaRecord(toSlaForm({ ...freshSla(), description: null })).description).toBeNull();
});

it('leads from a new agreement to its hosts, from where no way leads back into the empty form', async () => {
  const screen = await openScreen(SlasEditComponent, {
    answers: { '/containers/loadContainers.json': { containers: [] } },
    permissions: ['slamodule.hostmappingrules.assignToHosts'],
  });
  await screen.fill('Name', 'Web shop');
  const replaced = vi.spyOn(TestBed.inject(Location), 'replaceState');
  await screen.click('Toggle Dropdown');
  await screen.click('Save and go to host assignments');
  const sent = { name: 'Web shop', evaluation_interval: 'MONTH', report_format: 2 };
  expect(await screen.answer('/sla_module/slas/add.json', { sla: { id: 9 } })).toMatchObject(sent);
  expect(replaced.mock.calls[0]?.[0]).toBe('/sla_module/host_mapping_rules/assignToHosts/9');
});

it('keeps nothing of the former container, also where nobody could say at first what the new one has', async () => {
  const path = '/sla_module/slas/edit/7.json';
  const periods = '/timeperiods/loadTimeperiodsByContainerId.json';
  const users = '/users/loadUsersByContainerId.json';
  const sla = {
    ...freshSla(),
    id: 7,
    container_id: 2,
    timeperiod_id: 5,
    users: { _ids: [4] },
    report_send_interval: 'MONTH',
  };
  const screen = await openScreen(SlasEditComponent, { inputs: { id: '7' }, answers: { [path]: { sla } } });
  await screen.answer(periods, { timeperiods: [{ key: 5, value: 'Office' }] });
  await screen.answer(users, { users: [{ key: 4, value: 'Ada' }] });
  screen.component['form'].change({ container_id: 3 });
  await screen.settle();
  await screen.answer(periods, {}, 500);
  await screen.click('Update SLA');
  await screen.answer(periods, { timeperiods: [{ key: 6, value: 'Night' }] });
  await screen.answer(users, { users: [{ key: 5, value: 'Jonas' }] });
  expect(await screen.answerSave(path, { sla })).toMatchObject({
    container_id: 3,
    timeperiod_id: 0,
    users: { _ids: [] },
  });
});

it('gives up with a container what is chosen of it, also before anybody knew its name', async () => {
  const sla = { ...freshSla(), id: 7, container_id: 2, users: { _ids: [4] }, report_send_interval: 'MONTH' };
  const screen = await openScreen(SlasEditComponent, {
    inputs: { id: '7' },
    answers: { '/sla_module/slas/edit/7.json': { sla } },
  });
  screen.component['form'].change({ container_id: 0 });
  await screen.settle();
  expect(screen.component['form'].record().users).toEqual({ _ids: [] });
});
