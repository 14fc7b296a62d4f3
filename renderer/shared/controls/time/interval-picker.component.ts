import { CdkMenu, CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { booleanAttribute, Component, effect, inject, input, linkedSignal, output, untracked } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LocalStorageService } from '../../platform';
import { RefreshRate, refreshRates, storedRate } from './presets';

const storageKey = 'auto-refresh-rate';

/** How often a screen loads anew by itself. All pickers that use local storage start with the last choice made. */
@Component({
  selector: 'vtx-interval-picker',
  imports: [CdkMenu, CdkMenuItem, CdkMenuTrigger, TranslocoPipe],
  template: `
    <button type="button" class="btn btn-sm btn-default" [cdkMenuTriggerFor]="menu">
      <i class="fa-regular fa-clock" aria-hidden="true"></i>
      <span class="current">{{ rate().value | transloco }}</span>
    </button>
    <ng-template #menu>
      <div class="vtx-menu" cdkMenu>
        <div class="vtx-menu-heading">{{ 'Auto refresh' | transloco }}</div>
        <div class="vtx-menu-divider dashed"></div>
        @for (entry of rates; track entry.key) {
          <button
            type="button"
            class="vtx-menu-item"
            cdkMenuItem
            [class.active]="entry.key === rate().key"
            (cdkMenuItemTriggered)="choose(entry)"
          >
            {{ entry.value | transloco }}
          </button>
        }
      </div>
    </ng-template>
  `,
  styles: `
    .btn {
      align-items: center;
      display: inline-flex;
      gap: var(--vtx-space-1);
      white-space: nowrap;
    }

    .current,
    .active {
      color: var(--vtx-accent);
    }

    .dashed {
      border-block-start-style: dashed;
    }
  `,
})
export class IntervalPickerComponent {
  readonly useLocalStorage = input(true, { transform: booleanAttribute });
  readonly initialInterval = input(0);
  readonly selectedAutoRefresh = input<RefreshRate>(refreshRates[0]!);
  readonly change = output<RefreshRate>();
  protected readonly rates = refreshRates;
  protected readonly rate = linkedSignal(() => this.selectedAutoRefresh());
  private readonly storage = inject(LocalStorageService);

  constructor() {
    effect(() => {
      if (this.useLocalStorage()) {
        const stored = storedRate(this.storage.getItem(storageKey));
        if (stored) untracked(() => this.choose(stored));
        return;
      }
      const initial = refreshRates.find((rate) => rate.key === Number(this.initialInterval()));
      if (initial) this.rate.set(initial);
    });
  }

  protected choose(rate: RefreshRate): void {
    this.rate.set(rate);
    if (this.useLocalStorage()) this.storage.setItem(storageKey, String(rate.key));
    this.change.emit(rate);
  }
}
