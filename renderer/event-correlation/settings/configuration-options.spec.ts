import { expect, it } from 'vitest';
import type { EventcorrelationSetting } from '../eventcorrelation-settings.records';
import { withOptionBits, withSwitches } from './configuration-options';

it.each([
  [5, [true, false, true, false, false], 5],
  [31, [true, true, true, true, true], 31],
  [0, [false, false, false, false, false], 0],
  [64 + 16, [false, false, false, false, true], 16],
])('shows %s as switches and adds up the known ones', (sent, switches, saved) => {
  const edited = withSwitches({ configuration_option: sent, future: 'kept' } as unknown as EventcorrelationSetting);
  expect(Object.values(edited).filter((value) => typeof value === 'boolean')).toEqual(switches);
  expect(withOptionBits(edited)).toMatchObject({ configuration_option: saved, future: 'kept' });
});
