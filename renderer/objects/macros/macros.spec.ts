import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { FormDrafts } from '../../shared/forms/drafts/form-drafts.service';
import { openScreen } from '../../testing/screen';
import { MacrosEditComponent } from './macros-edit.component';
import { MacrosIndexComponent } from './macros-index.component';

const index = '/macros/index.json';
const names = '/macros/getAvailableMacroNames.json';
const folder = { id: 1, name: '$USER1$', value: '/opt/plugins', description: 'Plugins', password: 0 };
const secret = { id: 3, name: '$USER3$', value: 'nordwind-read', description: 'SNMP community', password: '1' };
const all_macros = [secret, folder];

it('shows a secret when asked, and hides it again when the list is loaded anew', async () => {
  const screen = await openScreen(MacrosIndexComponent, { answers: { [index]: { all_macros } } });
  const values = (): unknown => screen.rows().map(([name, value]) => [name, value]);
  const hidden = [
    ['$USER3$', '••••••••'],
    ['$USER1$', '/opt/plugins'],
  ];
  expect(values()).toEqual(hidden);
  await screen.click('Show value');
  expect(values()).toContainEqual(['$USER3$', 'nordwind-read']);
  await screen.click('Refresh');
  await screen.answer(index, { all_macros });
  expect(values()).toEqual(hidden);
});

it('keeps what was entered where a colleague has taken the name, and asks which ones are left', async () => {
  const screen = await openScreen(MacrosEditComponent, { answers: { [names]: { availableMacroNames: ['$USER2$'] } } });
  screen.component['form'].change({ name: '$USER2$' });
  await screen.fill('Value', '/usr/bin');
  await screen.click('Create macro');
  const error = { name: { _isUnique: 'This name is taken' } };
  const sent = await screen.answer('/macros/add.json', { error }, 400);
  expect(sent).toEqual({ Macro: { name: '$USER2$', value: '/usr/bin', description: '', password: 0 } });
  await screen.answer(names, { availableMacroNames: ['$USER4$'] });
  expect(screen.text('form')).toContain('This name is taken');
  expect(screen.component['form'].record()).toMatchObject({ name: '$USER2$', value: '/usr/bin' });
});

it('offers a macro its own name, and keeps no secret of a form that was left, though it was to be one no longer', async () => {
  const screen = await openScreen(MacrosEditComponent, { inputs: { id: '3' }, answers: { [index]: { all_macros } } });
  const request = screen.page.expectRequest(names);
  expect(request.request.params.get('include')).toBe('$USER3$');
  request.flush({ availableMacroNames: ['$USER2$', '$USER3$'] });
  await screen.click('The value is a secret');
  await screen.fill('Value', 'another');
  screen.leave();
  const kept = JSON.stringify(TestBed.inject(FormDrafts).find('/ /macros/index'));
  expect(kept).toContain('SNMP community');
  expect(kept).not.toMatch(/nordwind-read|another/);
});
