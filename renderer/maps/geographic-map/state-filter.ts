import { isFlagSet } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import type { OpenstreetmapSetting, StateBits } from '../geographic-map.records';

/** The states that a map can be narrowed to, each one bit of its filter. */
export const stateBoxes = [
  { name: 'up_ok', bit: 1, label: marker('Up / Ok') },
  { name: 'warning', bit: 2, label: marker('Warning') },
  { name: 'down_critical', bit: 4, label: marker('Down / Critical') },
  { name: 'unreachable_unknown', bit: 8, label: marker('Unreachable / Unknown') },
] as const satisfies readonly { name: keyof StateBits; bit: number; label: string }[];

export const allStates = 15;

/** Each state with its bit, or 0 where the filter leaves it out. */
export const bitsOf = (filter: unknown): StateBits =>
  Object.fromEntries(stateBoxes.map(({ name, bit }) => [name, Number(filter) & bit])) as unknown as StateBits;

export const filterOf = (bits: StateBits): number => stateBoxes.reduce((filter, { name }) => filter | bits[name], 0);

/** All but "Up / Ok". */
export const problemStates = 14;

/** Which locations the map shows. */
export interface LocationFilter {
  /** What the boxes show. */
  states: number;
  /** Differs when none of them is ticked. */
  asked: number;
  hidesEmpty: boolean;
  hidesNotMonitored: boolean;
}

export function storedFilter(settings: Partial<OpenstreetmapSetting>): LocationFilter {
  const states = Number(settings.state_filter ?? allStates);
  return {
    states,
    asked: states,
    hidesEmpty: isFlagSet(settings.hide_empty_locations),
    hidesNotMonitored: isFlagSet(settings.hide_not_monitored_locations),
  };
}
