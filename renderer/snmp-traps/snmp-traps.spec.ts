import { expect, it } from 'vitest';
import { openScreen } from '../testing/screen';
import { SnmpttListIndexComponent } from './snmptt-list-index.component';

it('colours a trap by a known severity only: anybody can send one', async () => {
  const trap = (id: number, severity: unknown) => ({ Snmptt: { id, severity, eventname: '<b>linkDown</b>' } });
  const screen = await openScreen(SnmpttListIndexComponent, {
    answers: {
      '/snmp_trap_module/SnmpttList/index.json': {
        // As the server writes a list that it has filtered
        snmptt_entries: { 1: trap(1, 'CRITICAL'), 2: trap(2, 'd-none vtx-dialog'), 4: trap(3, 5) },
      },
    },
  });
  const signs = [...screen.element.querySelectorAll('.vtx-swatch')];
  expect(signs.map((sign) => [sign.classList.item(3), sign.getAttribute('title')])).toEqual([
    ['critical', 'critical'],
    ['text-info', 'd-none vtx-dialog'],
    ['text-info', '5'],
  ]);
  expect(screen.text()).toContain('<b>linkDown</b>');
});
