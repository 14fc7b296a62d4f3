import { Directive, inject, input, TemplateRef } from '@angular/core';
import type { ShownList } from './list-options';

export interface RowContext<Row> {
  $implicit: Row;
  index: number;
}

/**
 * The cells of a row: `<ng-template [vtxRow]="list" let-row><div role="cell">…</div>…</ng-template>`, one element for each
 * column, in the columns' order. One template for the whole row: thousands of cell templates would cost twice as much.
 */
@Directive({ selector: 'ng-template[vtxRow]' })
export class RowTemplateDirective<Row> {
  readonly vtxRow = input.required<ShownList<Row>>();
  readonly template = inject<TemplateRef<RowContext<Row>>>(TemplateRef);

  static ngTemplateContextGuard<Row>(
    _directive: RowTemplateDirective<Row>,
    _context: unknown,
  ): _context is RowContext<Row> {
    return true;
  }
}

/** What opens below a row: `[isOpen]` says for which rows. It spans the table. */
@Directive({ selector: 'ng-template[vtxRowDetails]' })
export class RowDetailsTemplateDirective<Row> {
  readonly vtxRowDetails = input.required<ShownList<Row>>();
  readonly isOpen = input.required<(row: Row) => boolean>();
  readonly template = inject<TemplateRef<RowContext<Row>>>(TemplateRef);

  static ngTemplateContextGuard<Row>(
    _directive: RowDetailsTemplateDirective<Row>,
    _context: unknown,
  ): _context is RowContext<Row> {
    return true;
  }
}

/** The heading above rows that belong together (`groupOf` of the list); it spans the table. */
@Directive({ selector: 'ng-template[vtxGroupRow]' })
export class GroupRowTemplateDirective<Row> {
  readonly vtxGroupRow = input.required<ShownList<Row>>();
  readonly template = inject<TemplateRef<RowContext<Row>>>(TemplateRef);

  static ngTemplateContextGuard<Row>(
    _directive: GroupRowTemplateDirective<Row>,
    _context: unknown,
  ): _context is RowContext<Row> {
    return true;
  }
}
