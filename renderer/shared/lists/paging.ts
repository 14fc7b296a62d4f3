/** Numbered pages: the server counts all matching rows. */
export interface Paging {
  page: number;
  pageCount: number;
  count: number;
  nextPage: boolean;
  prevPage: boolean;
}

/** Scrolling: the server only says whether a neighbouring page exists, which is cheaper for large tables. */
export interface Scroll {
  page: number;
  current: number;
  hasNextPage: boolean;
  hasPrevPage: boolean;
}

/** What every list answer carries besides its rows. */
export interface ListAnswer {
  paging?: Paging;
  scroll?: Scroll;
}

export interface PageChange {
  page: number;
  scroll: boolean;
}

const windowSize = 5;
const halfWidth = 2;

/** At most five page numbers, the current one in their middle where there is room. */
export function offeredPages({ page, pageCount }: Pick<Paging, 'page' | 'pageCount'>): number[] {
  let first = page - halfWidth;
  if (page > pageCount - halfWidth) first = pageCount - windowSize + 1;
  if (page <= halfWidth || pageCount <= windowSize) first = 1;
  return Array.from({ length: Math.min(windowSize, pageCount) }, (_, index) => first + index);
}
