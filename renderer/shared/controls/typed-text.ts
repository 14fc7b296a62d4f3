import { DestroyRef, inject } from '@angular/core';

const fields = new Set<() => void>();

/** For a control that reports its text only when the field is left. `report` does it while somebody is still typing. */
export function reportsWhenLeft(report: () => void): void {
  fields.add(report);
  inject(DestroyRef).onDestroy(() => fields.delete(report));
}

/** For whoever decides by what is entered: from here on what is still being typed stands in the record, too. */
export const takeTypedText = (): void => fields.forEach((report) => report());
