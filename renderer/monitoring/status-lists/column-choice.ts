import { computed, inject, signal } from '@angular/core';
import { LocalStorageService } from '../../shared/platform';
import { columnConfigText, columnsFrom } from '../../shared/columns';
import type { Column } from '../../shared/lists';

/** Which columns of a table the user wants to see. Columns that are `hidden` at first can be added. */
export class ColumnChoice {
  private readonly storage = inject(LocalStorageService);
  readonly defaults: readonly boolean[];
  readonly flags = signal<readonly boolean[]>([]);
  readonly columns = computed(() => this.all.map((column, place) => ({ ...column, hidden: !this.flags()[place] })));
  /** The text by which users hand their choice on. */
  readonly configString = computed(() => columnConfigText(this.tableKey, this.flags()));

  /** `tableKey`: under it the choice lies in the local storage. */
  constructor(
    readonly tableKey: string,
    readonly all: readonly Column[],
  ) {
    this.defaults = all.map(({ hidden }) => !hidden);
    this.flags.set(columnsFrom(this.stored(), this.defaults));
  }

  toggle(place: number): void {
    this.flags.update((flags) => flags.map((shown, other) => (other === place ? !shown : shown)));
  }

  setColumnConfig(flags: readonly unknown[]): void {
    this.flags.set(columnsFrom(flags, this.defaults));
  }

  getDefaultColumns(): void {
    this.flags.set(this.defaults);
  }

  saveColumnsConfig(): void {
    this.storage.setItem(this.tableKey, JSON.stringify(this.flags()));
  }

  private stored(): unknown[] {
    try {
      const flags: unknown = JSON.parse(this.storage.getItem(this.tableKey) ?? '[]');
      return Array.isArray(flags) ? flags : [];
    } catch {
      return [];
    }
  }
}
