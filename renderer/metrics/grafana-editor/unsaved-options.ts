import { signal } from '@angular/core';
import type { GrafanaPanel } from '../grafana.records';

export type PanelOptions = Pick<GrafanaPanel, 'title' | 'unit' | 'visualization_type' | 'stacking_mode'>;

/** Panels show changed options at once. These here are what the server doesn't have yet, by panel. */
export class UnsavedOptions {
  private readonly changes = signal<ReadonlyMap<number, Partial<PanelOptions>>>(new Map());

  has(panelId: number): boolean {
    return this.changes().has(panelId);
  }

  applyTo(panel: GrafanaPanel): GrafanaPanel {
    return { ...panel, ...this.changes().get(panel.id) };
  }

  /** What is as it is stored counts as no change. */
  change(stored: GrafanaPanel, options: Partial<PanelOptions>): void {
    const all = Object.entries({ ...this.changes().get(stored.id), ...options }) as [keyof PanelOptions, unknown][];
    const open = all.filter(([key, value]) => (value || '') !== (stored[key] || ''));
    this.changes.update((changes) => {
      const next = new Map(changes);
      if (open.length > 0) next.set(stored.id, Object.fromEntries(open));
      else next.delete(stored.id);
      return next;
    });
  }
}
