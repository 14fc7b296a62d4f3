import { MapLabelPositions } from '../maps.records';

const sides: Readonly<Record<number, string>> = {
  [MapLabelPositions.TOP]: 'top',
  [MapLabelPositions.BOTTOM]: 'bottom',
  [MapLabelPositions.RIGHT]: 'right',
  [MapLabelPositions.LEFT]: 'left',
};

/** The side of a picture on which its name stands. At no known side, nothing is drawn. */
export const labelSide = (position: number | string | null | undefined): string | undefined => sides[Number(position)];
