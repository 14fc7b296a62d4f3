import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { NotyService } from '../../shared/toasts';
import { openScreen } from '../../testing/screen';
import { ImportedHostgroupsIndexComponent } from './imported-hostgroups-index.component';
import { sentParameters } from './imported-hostgroups.rules';

it.each([
  [false, false, ''],
  [true, true, ''],
  [true, false, 'true'],
  [false, true, 'false'],
])('in monitoring %s, new %s: asks for "%s"', (isIn, isNew, sent) => {
  const boxes = { 'filter[ImportedHostgroups.imported]': isIn, 'filter[ImportedHostgroups.not_imported]': isNew };
  expect(sentParameters(boxes)).toEqual({ ...boxes, 'filter[imported]': sent });
});

const listPath = '/import_module/imported_hostgroups/index.json';
const systems = [
  { id: 1, name: 'Documentation', system_type: 'idoit' },
  { id: 2, name: 'Catalogue', system_type: 'itop' },
];

it('imports from an iTop system after a look at its applications, and says why a start was refused', async () => {
  const screen = await openScreen(ImportedHostgroupsIndexComponent, {
    permissions: [
      'importmodule.importedhostgroups.importHostgroups',
      'importmodule.importedhosts.synchronizeWithMonitoring',
    ],
    answers: { [listPath]: { importedhostgroups: [], externalSystems: systems } },
  });
  const toast = () => TestBed.inject(NotyService).toasts().at(-1)?.message;
  await screen.click('Import data');
  await screen.click('Documentation');
  expect(screen.text('.alert')).toContain('Host groups can only be imported from iTop systems.');
  await screen.click('Close');

  await screen.click('Import data');
  await screen.click('Catalogue');
  const applications = [{ identifier: 'A::1', name: 'Payroll', description: '', cis: 3 }];
  await screen.answer('/import_module/imported_hostgroups/loadDataFromITop/2.json', {
    applications,
    hasRootPrivileges: false,
  });
  expect(screen.text('vtx-preview-table')).toContain('Payroll');
  await screen.click('Ignore External System');
  await screen.click('Start data import');
  const start = '/import_module/imported_hostgroups/importHostgroups/.json';
  expect(await screen.answer(start, { error: 'An import is running' }, 400)).toEqual({
    externalSystemId: 2,
    ignoreExternalSystem: true,
  });
  expect([toast(), screen.text('.alert-danger')]).toEqual(['An import is running', 'An import is running']);
  await screen.click('Start data import');
  await screen.answer(start, { success: true });
  expect(screen.text()).not.toContain('Payroll');
  await screen.answer(listPath, { importedhostgroups: [], externalSystems: [] });
  expect(screen.text()).toContain('No external systems');

  await screen.click('Synchronize with monitoring');
  await screen.answer('/import_module/imported_hosts/synchronizeWithMonitoring/.json', {
    success: false,
    message: 'The core is busy',
  });
  expect(toast()).toBe('The core is busy');
});
