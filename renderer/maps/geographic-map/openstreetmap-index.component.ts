import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { DebounceDirective, TickDirective } from '../../shared/controls';
import { Loaded, LoadedNoticeComponent } from '../../shared/loaders';
import { PageComponent } from '../../shared/pages/page.component';
import { RefreshButtonComponent } from '../../shared/pages/refresh-button.component';
import { leaveOnRefusal } from '../../shared/pages/refusal';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { asRecord, valuesOf } from '../../shared/records';
import { angular } from '../../shared/requests';
import { AuthService } from '../../shared/session/auth.service';
import type { OpenstreetmapAnswer, OpenstreetmapSetting } from '../geographic-map.records';
import { retryDelay } from '../maps.rules';
import { LocationMapComponent } from './location-map.component';
import { areaOf, pointsOf, tileAddress } from './locations';
import { OpenstreetmapToasterComponent } from './openstreetmap-toaster.component';
import { OpenstreetmapToasterService } from './openstreetmap-toaster.service';
import { OpenstreetmapService } from './openstreetmap.service';
import { StateBoxesComponent } from './state-boxes.component';
import { allStates, type LocationFilter, problemStates, storedFilter } from './state-filter';

/** In seconds. Below it nothing is loaded again by itself. */
const shortestInterval = 15;

/** All locations on a map of the world, in the colours of their states. */
@Component({
  selector: 'vtx-openstreetmap-index',
  imports: [
    DebounceDirective,
    LabelLinkComponent,
    LoadedNoticeComponent,
    LocationMapComponent,
    OpenstreetmapToasterComponent,
    PageComponent,
    RefreshButtonComponent,
    RouterLink,
    StateBoxesComponent,
    TickDirective,
    TranslocoPipe,
  ],
  templateUrl: './openstreetmap-index.component.html',
  styleUrl: './openstreetmap-index.component.scss',
  providers: [OpenstreetmapToasterService],
})
export class OpenstreetmapIndexComponent {
  private readonly openstreetmap = inject(OpenstreetmapService);
  private readonly permissions = inject(PermissionsService);
  private readonly auth = inject(AuthService);
  private readonly toaster = inject(OpenstreetmapToasterService);
  private readonly map = viewChild(LocationMapComponent);
  protected readonly isFilterShown = signal(false);
  private readonly stored = signal<Partial<OpenstreetmapSetting>>({});
  /** It counts also where the settings come later. */
  private readonly chosen = signal<Partial<LocationFilter>>({});
  protected readonly filter = computed((): LocationFilter => ({ ...storedFilter(this.stored()), ...this.chosen() }));

  protected readonly settings = new Loaded({
    load: () => this.openstreetmap.getAclAndSettings(),
    taken: ({ settings }) => {
      this.stored.set(asRecord(settings) ?? {});
      this.loadMapData();
    },
    retryEvery: retryDelay,
  });
  protected readonly data = new Loaded<OpenstreetmapAnswer>({
    load: () =>
      this.openstreetmap.getIndex({
        ...angular,
        'OpenstreetmapSetting[hide_empty_locations]': Number(this.filter().hidesEmpty),
        'OpenstreetmapSetting[hide_not_monitored_locations]': Number(this.filter().hidesNotMonitored),
        'OpenstreetmapSetting[state_filter]': this.filter().asked,
      }),
    taken: (answer) => this.isNarrowed.set(this.narrows(answer)),
    retryEvery: retryDelay,
  });
  /** Some locations are hidden by the filter. */
  protected readonly isNarrowed = signal(false);
  protected readonly failed = computed(() =>
    [this.settings, this.data].find((loaded) => loaded.failed() || loaded.staleSince()),
  );
  protected readonly tiles = computed(() => tileAddress(this.stored().server_url, this.auth.serverURL));
  protected readonly points = computed(() => pointsOf(this.data.value()?.locations ?? []));
  protected readonly area = computed(() => areaOf(this.data.value()?.locationPoints ?? []));
  protected readonly hasNoLocations = computed(
    () => this.data.value() !== undefined && this.points().length === 0 && !this.area(),
  );
  protected readonly emptyLocations = computed(() => valuesOf(this.data.value()?.emptyLocations));

  constructor() {
    leaveOnRefusal(() => this.failed()?.failure());
    this.settings.load();
  }

  protected may(right: string): boolean {
    return this.permissions.may(right);
  }

  protected refresh(): void {
    if (this.settings.value()) this.data.load();
    else this.settings.load();
  }

  protected toggleFilter(): void {
    this.isFilterShown.update((isShown) => !isShown);
  }

  protected choose(choice: Partial<LocationFilter>): void {
    this.chosen.update((former) => ({ ...former, ...choice }));
  }

  protected chooseStates(states: number): void {
    this.choose({ states, asked: states || allStates });
  }

  protected onFilterChange(): void {
    this.map()?.followArea();
    this.loadMapData();
  }

  protected problemsOnly(): void {
    const states = this.filter().states & problemStates;
    this.choose({ states, asked: states });
    this.loadMapData();
  }

  protected resetFilter(): void {
    this.chosen.set({});
    this.settings.load();
  }

  protected hexClick(ids: number[]): void {
    this.toaster.setContainerIdsToaster(ids);
  }

  private narrows({ emptyLocations }: OpenstreetmapAnswer): boolean {
    const { asked, hidesEmpty, hidesNotMonitored } = this.filter();
    return asked !== allStates || hidesNotMonitored || (hidesEmpty && valuesOf(emptyLocations).length > 0);
  }

  /** By itself it loads again one interval after the user's last wish. */
  private loadMapData(): void {
    const interval = Number(this.stored().reload_interval);
    this.data.load();
    this.data.pollEvery(interval >= shortestInterval ? interval * 1000 : 0);
  }
}
