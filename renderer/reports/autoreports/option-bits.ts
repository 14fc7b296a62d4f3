/** Whether a mask has a bit; a setting without a number for its bit is never on. */
export const hasBitValue = (mask: number, bit: unknown): boolean => typeof bit === 'number' && (mask & bit) !== 0;

/** The mask with a bit set or cleared, whatever it was before. */
export function withBit(mask: number, bit: unknown, isOn: boolean): number {
  if (typeof bit !== 'number') return mask;
  return isOn ? mask | bit : mask & ~bit;
}
