import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

/** The objects that the user chose in a list before: "/hostgroups/add/3,7". Only where a component is made. */
export function chosenIds(): number[] {
  const ids = inject(ActivatedRoute).snapshot?.paramMap.get('chosen') ?? '';
  return ids
    .split(',')
    .map(Number)
    .filter((id) => id > 0);
}
