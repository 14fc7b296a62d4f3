import type { Navigation } from '@angular/router';

/** The address before it is gone from the window's history. Steps through that history say "replaced", too. */
export const replacesAddress = (navigation: Navigation | null): boolean =>
  navigation?.trigger === 'imperative' && navigation.extras.replaceUrl === true;
