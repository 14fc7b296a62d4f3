/** Where links within shown markup lead: its ids stand here, so that they are none of the page's. */
export const placeAttribute = 'data-place';
