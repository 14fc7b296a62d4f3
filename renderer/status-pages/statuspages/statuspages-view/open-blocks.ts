import type { StatuspageItem } from '../statuspages.records';

/** Which details of which items are open, by `itemKey` and the block's name. */
export type OpenBlocks = Readonly<Record<string, boolean>>;

/** The same object can stand in two groups, and opens in each by itself. */
export const itemKey = ({ type, id }: Pick<StatuspageItem, 'type' | 'id'>, group: string): string =>
  `${type}_${id}_${group}`;
