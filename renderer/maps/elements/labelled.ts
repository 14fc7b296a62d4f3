import { MapLabelPositions } from '../maps.records';

const sides: Readonly<Record<number, string>> = {
  [MapLabelPositions.TOP]: 'top',
  [MapLabelPositions.BOTTOM]: 'bottom',
  [MapLabelPositions.RIGHT]: 'right',
  [MapLabelPositions.LEFT]: 'left',
};

/** The side of a picture on which its name stands. At no known side, nothing is drawn. */
export const labelSide = (position: number | string | null | undefined): string | undefined => sides[Number(position)];

/**
 * For an element that holds a picture and a name. Names stand below as a rule, and plain blocks are drawn a good deal
 * faster than flexible ones. Not encapsulated, and without classes: that costs each of a thousand elements an attribute.
 */
export const labelledStyles = `
  :is(vtx-map-item, vtx-map-summary-item) {
    display: block;
    inline-size: max-content;
    text-align: center;

    > img {
      -webkit-user-drag: none;
      display: block;
      margin-inline: auto;
    }

    > span {
      display: block;
      font-size: var(--vtx-text-md);
      line-height: 1.25;
      margin: var(--vtx-space-1) auto 0;
      overflow-wrap: break-word;
      text-shadow:
        0 0 3px #fff,
        0 0 3px #fff;
    }

    > span:empty {
      display: none;
    }
  }

  :is(vtx-map-item, vtx-map-summary-item):is([data-label='top'], [data-label='left'], [data-label='right']) {
    align-items: center;
    display: flex;
    gap: var(--vtx-space-1);

    > span {
      margin: 0;
    }
  }

  :is(vtx-map-item, vtx-map-summary-item)[data-label='top'] {
    flex-direction: column-reverse;
  }

  :is(vtx-map-item, vtx-map-summary-item)[data-label='left'] {
    flex-direction: row-reverse;
  }
`;
