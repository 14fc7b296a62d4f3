import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { map, startWith, switchMap, tap, timer } from 'rxjs';
import { Loaded } from '../../shared/loaders';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { valuesOf } from '../../shared/records';
import { AuthService } from '../../shared/session/auth.service';
import { HealthGroupComponent } from './health-group.component';
import { satelliteRows, systemRows, unknownHealth } from './system-health';
import { SystemHealthService } from './system-health.service';

const pollInterval = 60_000;

/** The health of the monitoring system itself and of its satellites. */
@Component({
  selector: 'vtx-system-health',
  imports: [HealthGroupComponent, TranslocoPipe],
  templateUrl: './system-health.component.html',
  host: { '[class.stale]': 'record.staleSince()' },
  styles: `
    :host {
      display: flex;
      gap: var(--vtx-space-1);
    }

    :host(.stale) {
      opacity: 0.45;
    }
  `,
})
export class SystemHealthComponent {
  private readonly health = inject(SystemHealthService);
  private readonly permissions = inject(PermissionsService);
  protected readonly record = new Loaded({
    load: () =>
      this.health
        .getSystemHealth()
        .pipe(map(({ status }) => (status.cache_readable === true ? status : unknownHealth))),
    taken: ({ satellites_state }) => satellites_state && this.satellitesStyle.set(satellites_state),
  });
  protected readonly status = computed(() => this.record.value() ?? unknownHealth);
  /** An answer that says nothing of the satellites leaves their colour as it was. */
  protected readonly satellitesStyle = signal<string | undefined>(undefined);
  protected readonly systemRows = computed(() => systemRows(this.status()));
  protected readonly satelliteRows = computed(() => satelliteRows(this.status().satellites));
  protected readonly hasSatellites = computed(
    () =>
      this.permissions.installedModules().includes('DistributeModule') &&
      this.permissions.may('distributeModule.satellites.index') &&
      valuesOf(this.status().satellites).length > 0,
  );

  constructor() {
    // Another server has another health
    inject(AuthService)
      .userChange$.pipe(
        startWith(undefined),
        tap(() => {
          this.record.clear();
          this.satellitesStyle.set(undefined);
        }),
        switchMap(() => timer(0, pollInterval)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.record.poll());
  }
}
