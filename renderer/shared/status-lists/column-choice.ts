import { computed, inject, signal } from '@angular/core';
import { LocalStorageService } from '../browser';
import type { Column } from '../lists';

/** A flag for each column; whatever an older version or a colleague's text holds, missing ones take their default. */
export function asFlags(value: unknown, defaults: readonly boolean[]): boolean[] {
  const flags: readonly unknown[] = Array.isArray(value) ? value : [];
  return defaults.map((shown, place) => (place in flags ? Boolean(flags[place]) : shown));
}

/** Which columns of a table the user wants to see. Columns that are `hidden` at first can be added. */
export class ColumnChoice {
  private readonly storage = inject(LocalStorageService);
  private readonly defaults: readonly boolean[];
  readonly flags = signal<readonly boolean[]>([]);
  readonly columns = computed(() => this.all.map((column, place) => ({ ...column, hidden: !this.flags()[place] })));
  /** The text by which users hand their choice on. */
  readonly configString = computed(() => JSON.stringify({ key: this.tableKey, value: this.flags() }));

  /** `tableKey`: under it the choice lies in the local storage. */
  constructor(
    readonly tableKey: string,
    readonly all: readonly Column[],
  ) {
    this.defaults = all.map(({ hidden }) => !hidden);
    this.flags.set(asFlags(this.stored(), this.defaults));
  }

  toggle(place: number): void {
    this.flags.update((flags) => flags.map((shown, other) => (other === place ? !shown : shown)));
  }

  setColumnConfig(flags: readonly unknown[]): void {
    this.flags.set(asFlags(flags, this.defaults));
  }

  getDefaultColumns(): void {
    this.flags.set(this.defaults);
  }

  saveColumnsConfig(): void {
    this.storage.setItem(this.tableKey, JSON.stringify(this.flags()));
  }

  private stored(): unknown {
    try {
      return JSON.parse(this.storage.getItem(this.tableKey) ?? 'null');
    } catch {
      return undefined;
    }
  }
}
