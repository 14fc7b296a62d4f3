/** Whether some of a page is still to come: on a slow server nothing ends before that only because time has passed. */
export const isStillLoading = (page: Element): boolean =>
  page.querySelector('[aria-busy="true"], vtx-skeleton') !== null;
