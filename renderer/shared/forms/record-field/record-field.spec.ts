import { expect, it } from 'vitest';
import { openScreen } from '../../../testing/screen';
import { RecordFieldComponent } from './record-field.component';

it('reports nothing when only its help has changed: a form that defines it anew at each change would never rest', async () => {
  const field = { field: 'level', label: 'Level', kind: 'select', options: [{ key: '1', value: 'authPriv' }] } as const;
  const screen = await openScreen(RecordFieldComponent, { inputs: { field, value: '1' } });
  let reports = 0;
  screen.component.valueChange.subscribe(() => reports++);
  await screen.change({ field: { ...field, help: ['Communication with privacy.'] } });
  expect(screen.text()).toContain('Communication with privacy.');
  expect(reports).toBe(0);
});
