import { hasBitValue, withBit } from './option-bits';

it('reads and changes single bits of a mask, and nothing for a setting without one', () => {
  expect([1, 2, 4, '4', '/var/lib', ''].map((bit) => hasBitValue(5, bit))).toEqual([
    true,
    false,
    true,
    true,
    false,
    false,
  ]);
  expect(withBit(5, 4, false)).toBe(1);
  expect(withBit(1, 4, false)).toBe(1);
  expect(withBit(1, 2, true)).toBe(3);
  expect(withBit(5, '/var/lib', true)).toBe(5);
});
