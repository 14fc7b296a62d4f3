import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { TickDirective } from '../controls';
import { SelectionServiceService } from './selection.service';

/** "Select all" of one table, with the number of ticked rows. */
@Component({
  selector: 'vtx-select-all',
  imports: [TickDirective, TranslocoPipe],
  template: `<label class="d-inline-flex align-items-center gap-2">
    <span class="count">({{ count() }})</span>
    <input
      type="checkbox"
      class="form-check-input m-0"
      [checked]="checked()"
      [indeterminate]="mixed()"
      [disabled]="disabled() || itemsCount() === 0"
      (change)="toggle($event)"
    />
    {{ 'Select all' | transloco }}
  </label>`,
  styles: `
    label {
      cursor: pointer;
    }

    .count {
      min-inline-size: 2.2em;
      text-align: end;
    }
  `,
})
export class SelectAllComponent {
  /** The number of rows on the page, those that can't be ticked included. */
  readonly itemsCount = input(0);
  /** None of them can be ticked. */
  readonly disabled = input(false);
  private readonly selection = inject(SelectionServiceService);
  private readonly selected = toSignal(this.selection.selection$, { requireSync: true });
  protected readonly count = computed(() => this.selected().length);
  protected readonly mixed = computed(() => this.count() > 0 && this.count() < this.itemsCount());
  protected readonly checked = linkedSignal<{ count: number; total: number }, boolean>({
    source: () => ({ count: this.count(), total: this.itemsCount() }),
    computation: ({ count, total }, previous) => {
      if (count === 0 || count < total) return false;
      return count === total || (previous?.value ?? false);
    },
  });

  protected toggle(event: Event): void {
    const checked = (event.target as HTMLInputElement).checked;
    if (checked) this.selection.selectAll();
    else this.selection.deselectAll();
    // Last, as the new count would take it back before the box has followed
    this.checked.set(checked);
  }
}
