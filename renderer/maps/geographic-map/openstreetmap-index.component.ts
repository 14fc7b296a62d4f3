import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { DebounceDirective } from '../../shared/controls';
import { Loaded, LoadedNoticeComponent } from '../../shared/loaders';
import { PageComponent } from '../../shared/pages/page.component';
import { RefreshButtonComponent } from '../../shared/pages/refresh-button.component';
import { leaveOnRefusal } from '../../shared/pages/refusal';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { asRecord, isFlagSet, valuesOf } from '../../shared/records';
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
import { allStates, problemStates } from './state-filter';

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
  /** What the boxes show. The filter that is asked for differs when none of them is ticked. */
  protected readonly states = signal(allStates);
  protected readonly hidesEmpty = signal(false);
  protected readonly hidesNotMonitored = signal(false);
  private stateFilter = allStates;

  protected readonly settings = new Loaded({
    load: () => this.openstreetmap.getAclAndSettings(),
    taken: ({ settings }) => this.start(asRecord(settings) ?? {}),
    retryEvery: retryDelay,
  });
  private readonly stored = computed(() => asRecord(this.settings.value()?.settings) ?? {});
  protected readonly data = new Loaded<OpenstreetmapAnswer>({
    load: () =>
      this.openstreetmap.getIndex({
        ...angular,
        'OpenstreetmapSetting[hide_empty_locations]': Number(this.hidesEmpty()),
        'OpenstreetmapSetting[hide_not_monitored_locations]': Number(this.hidesNotMonitored()),
        'OpenstreetmapSetting[state_filter]': this.stateFilter,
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

  protected onFilterChange(): void {
    this.stateFilter = this.states() || allStates;
    this.map()?.followArea();
    this.loadMapData();
  }

  protected problemsOnly(): void {
    this.states.update((states) => states & problemStates);
    this.stateFilter = this.states();
    this.loadMapData();
  }

  protected resetFilter(): void {
    this.settings.load();
  }

  protected hexClick(ids: number[]): void {
    this.toaster.setContainerIdsToaster(ids);
  }

  private narrows({ emptyLocations }: OpenstreetmapAnswer): boolean {
    const hidesSome = this.hidesEmpty() && valuesOf(emptyLocations).length > 0;
    return this.stateFilter !== allStates || this.hidesNotMonitored() || hidesSome;
  }

  private start(settings: Partial<OpenstreetmapSetting>): void {
    this.stateFilter = Number(settings.state_filter ?? allStates);
    this.states.set(this.stateFilter);
    this.hidesEmpty.set(isFlagSet(settings.hide_empty_locations));
    this.hidesNotMonitored.set(isFlagSet(settings.hide_not_monitored_locations));
    this.loadMapData(Number(settings.reload_interval));
  }

  /** By itself it loads again one interval after the user's last wish. */
  private loadMapData(interval = Number(this.stored().reload_interval)): void {
    this.data.load();
    this.data.pollEvery(interval >= shortestInterval ? interval * 1000 : 0);
  }
}
