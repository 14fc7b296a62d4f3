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
 * faster than flexible ones. Not encapsulated: that costs each part of a thousand elements an attribute.
 */
export const labelledStyles = `
  .vtx-labelled {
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

  .vtx-labelled:is([data-label='top'], [data-label='left'], [data-label='right']) {
    align-items: center;
    display: flex;
    gap: var(--vtx-space-1);

    > span {
      margin: 0;
    }
  }

  .vtx-labelled[data-label='top'] {
    flex-direction: column-reverse;
  }

  .vtx-labelled[data-label='left'] {
    flex-direction: row-reverse;
  }
`;
