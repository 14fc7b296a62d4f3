import { signal } from '@angular/core';
import type { UserMacroRecord } from './macros.records';

/** Whose values are dots: the secrets at first, and from then on as the user wants. */
export class HiddenValues {
  private readonly names = signal<ReadonlySet<string>>(new Set());

  /** For each answer of the server: what was shown once is hidden again. */
  hideSecrets(macros: readonly UserMacroRecord[]): void {
    const secrets = macros.filter(({ password }) => Number(password) > 0);
    this.names.set(new Set(secrets.map(({ name }) => name)));
  }

  has(name: string): boolean {
    return this.names().has(name);
  }

  toggle(name: string): void {
    const names = new Set(this.names());
    if (!names.delete(name)) names.add(name);
    this.names.set(names);
  }
}
