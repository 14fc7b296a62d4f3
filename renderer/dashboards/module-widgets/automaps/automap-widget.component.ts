import { Component, computed, effect, inject, Injectable } from '@angular/core';
import { map, of } from 'rxjs';
import type { AutomapView } from '../../../maps/automaps/automaps.records';
import { AutomapsService } from '../../../maps/automaps/automaps.service';
import { AutomapViewerComponent } from '../../../maps/automaps/viewer/automap-viewer';
import { optionSource } from '../../../shared/controls';
import { FormFieldComponent } from '../../../shared/forms';
import { pageAfter, type PageChange } from '../../../shared/lists';
import { angular } from '../../../shared/requests';
import { everyMinute, PageTimer } from '../../../shared/time';
import { BaseWidgetComponent, widgetFaces, WidgetSettingsService, WidgetState } from '../../base-widget';
import { ServiceBrowserModalService } from '../../details/browser-modal.service';
import { PageTurnerComponent } from '../../widgets/status/lists/page-turner.component';

interface AutomapWidgetConfig {
  automap_id: number | null;
  /** Nothing while the field is empty. */
  limit: number | null;
  useScroll: boolean;
  scroll_interval: number;
}

/** The field shows it while it is empty. */
const usualLimit = 150;

@Injectable({ providedIn: 'root' })
export class AutomapWidgetService extends WidgetSettingsService<never, AutomapWidgetConfig> {
  readonly path = '/automaps/automapWidget.json';
  protected override readonly expects = ['config'];

  protected override defaults(): AutomapWidgetConfig {
    return { automap_id: null, limit: usualLimit, useScroll: true, scroll_interval: 30_000 };
  }

  protected override bodyOf(_widgetId: string, config: AutomapWidgetConfig): object {
    return { ...config, limit: config.limit ?? usualLimit };
  }
}

/** Without a chosen automap there is nothing to show. */
type Shown = { view?: AutomapView };

/** The services that an automap finds, page by page. */
@Component({
  selector: 'vtx-automap-widget',
  imports: [AutomapViewerComponent, FormFieldComponent, PageTurnerComponent, widgetFaces],
  template: `
    <vtx-widget-faces>
      <ng-template vtxTools>
        <vtx-page-turner [settings]="$any(automap)" [widget]="this" />
      </ng-template>
      <ng-template [vtxFront]="automap" let-shown>
        @if (shown.view; as view) {
          <vtx-automap-viewer
            [automapResult]="view"
            (details)="details.openServiceBrowserModal($event)"
            (paginatorChange)="onPaginatorChange($event)"
          />
        } @else {
          <vtx-widget-empty [isReadonly]="isReadonly()" />
        }
      </ng-template>
      <ng-template vtxSettings>
        <vtx-form-field
          required
          label="Automap"
          [id]="'automap_id_widget_' + widgetInput().id"
          [select]="automap.fields.automap_id"
          [options]="automaps"
        />
        <vtx-form-field
          label="Limit per page"
          placeholder="150"
          help='This option has only an effect if "Use pagination" is enabled.'
          [min]="1"
          [max]="9999"
          [id]="'automap_limit_widget_' + widgetInput().id"
          [number]="automap.fields.limit"
        />
      </ng-template>
    </vtx-widget-faces>
  `,
})
export class AutomapWidgetComponent extends BaseWidgetComponent {
  private readonly service = inject(AutomapsService);
  protected readonly details = inject(ServiceBrowserModalService);
  private page: PageChange = { page: 1, scroll: true };
  /** What the pages are of: others may have fewer. */
  private paged = '';
  protected readonly automap = new WidgetState<Shown, AutomapWidgetConfig>(this, {
    settings: inject(AutomapWidgetService),
    load: ({ automap_id, limit: chosen }) => {
      const limit = chosen ?? usualLimit;
      if (!automap_id) return of({});
      const paged = `${automap_id} ${limit}`;
      if (this.paged !== paged) this.page = { ...this.page, page: 1 };
      this.paged = paged;
      return this.service.view(automap_id, { ...angular, ...this.page, limit }).pipe(map((view) => ({ view })));
    },
    // While its pages turn, each of them comes fresh
    refresh: ({ useScroll }) => (useScroll ? 0 : everyMinute),
  });
  protected readonly automaps = optionSource({
    load: ({ parameters }) => this.service.loadAutomapsByString(parameters),
    searchKey: 'filter[Automaps.name]',
    selected: () => this.automap.config().automap_id,
    keyType: 'number',
  });

  constructor() {
    super();
    const timer = new PageTimer({ tick: () => this.turnPage() });
    const interval = computed(() => {
      const { automap_id, scroll_interval, useScroll } = this.automap.applied();
      return useScroll && automap_id && !this.automap.isRefused() ? scroll_interval || 5000 : 0;
    });
    effect(() => timer.every(interval()));
  }

  protected onPaginatorChange(page: PageChange): void {
    this.page = page;
    this.automap.reload();
  }

  /**
   * After the last page comes the first one again, as it does for numbered pages. Counted from the page that is shown:
   * while the server is away, the count would run past the last one and never come back.
   */
  private turnPage(): void {
    this.page = { ...this.page, page: pageAfter(this.automap.content.value()?.view) };
    this.automap.content.poll();
  }
}
