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
