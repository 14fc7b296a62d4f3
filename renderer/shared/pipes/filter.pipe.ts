import { Pipe, PipeTransform } from '@angular/core';

/** The items that have exactly these values. */
@Pipe({ name: 'filter' })
export class FilterPipe implements PipeTransform {
  transform<Item extends object>(
    items: readonly Item[] | null | undefined,
    criteria: NoInfer<Partial<Item>> | null | undefined,
  ): readonly Item[] | null | undefined {
    if (!items || !criteria) return items;
    const keys = Object.keys(criteria) as (keyof Item)[];
    return items.filter((item) => keys.every((key) => item[key] === criteria[key]));
  }
}
