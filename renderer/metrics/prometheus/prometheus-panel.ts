import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { Loaded, LoadedDirective } from '../../shared/loaders';
import { samplesOf, seriesName } from './alert-rules/alert-rule';
import { PrometheusQueryService } from './prometheus-query.service';

const displayLimit = 4;

/** On the page of a service that follows a query: the query, and what it selects now. */
@Component({
  selector: 'vtx-prometheus-service-browser',
  imports: [LoadedDirective, TranslocoPipe],
  template: `
    <section class="card">
      <div class="card-header">
        <h2>{{ 'Prometheus state overview' | transloco }}</h2>
      </div>
      <div class="card-body">
        <ng-container *vtxLoaded="overview; let overview">
          <dl>
            <dt>{{ 'PromQL' | transloco }}</dt>
            <dd>
              <code>{{ overview.alertRule?.promql }}</code>
            </dd>
            <dt>{{ 'Metric count' | transloco }}</dt>
            <dd class="vtx-figures">{{ metrics().length }}</dd>
          </dl>
          @if (metrics().length > 0) {
            <table class="table table-sm m-0">
              <thead>
                <tr>
                  <th>{{ 'Metric' | transloco }}</th>
                  <th class="text-end">{{ 'Value' | transloco }}</th>
                  <th>{{ 'Unit' | transloco }}</th>
                </tr>
              </thead>
              <tbody>
                @for (sample of shown(); track $index) {
                  <tr>
                    <td>
                      <code>{{ seriesName(sample) }}</code>
                    </td>
                    <td class="text-end vtx-figures">{{ sample.value[1] }}</td>
                    <td>{{ overview.alertRule?.unit }}</td>
                  </tr>
                }
                @if (metrics().length > displayLimit) {
                  <tr>
                    <td colspan="3" class="text-center">
                      <button
                        type="button"
                        class="btn btn-sm btn-ghost"
                        [attr.aria-expanded]="showAll()"
                        (click)="toggleShowAll()"
                      >
                        <i
                          [class]="showAll() ? 'fa-solid fa-chevron-up' : 'fa-solid fa-chevron-down'"
                          aria-hidden="true"
                        ></i>
                        {{ (showAll() ? 'Show less' : 'Show all') | transloco }}
                      </button>
                    </td>
                  </tr>
                }
              </tbody>
            </table>
          }
        </ng-container>
      </div>
    </section>
  `,
  styles: `
    :host {
      display: block;
    }

    // The graph below stays in sight
    .card-header,
    .card-body {
      padding: var(--vtx-space-1) var(--vtx-space-3);
    }

    h2 {
      font-size: var(--vtx-text-md);
      margin: 0;
    }

    dl {
      display: grid;
      gap: 0 var(--vtx-space-4);
      grid-template-columns: auto minmax(0, 1fr);
      margin-block-end: var(--vtx-space-1);
    }

    tr:last-child > td {
      border-block-end: 0;
    }

    dt {
      color: var(--vtx-ink-muted);
      font-weight: 400;
    }

    dd {
      margin: 0;
    }

    code,
    td:not(.vtx-figures) {
      overflow-wrap: anywhere;
    }
  `,
})
export class PrometheusServiceBrowserComponent {
  readonly serviceId = input(0);
  /** Loads again when it changes. */
  readonly lastUpdated = input<unknown>();
  private readonly queries = inject(PrometheusQueryService);
  protected readonly displayLimit = displayLimit;
  protected readonly showAll = signal(false);
  protected readonly overview = new Loaded({
    live: true,
    load: () => this.queries.loadPrometheusStateOverviewForServicesBrowser(this.serviceId()),
  });
  protected readonly metrics = computed(() => samplesOf(this.overview.value()?.metricValue));
  protected readonly shown = computed(() => (this.showAll() ? this.metrics() : this.metrics().slice(0, displayLimit)));
  protected readonly seriesName = seriesName;

  constructor() {
    effect(() => {
      this.serviceId();
      this.lastUpdated();
      // In the background, as the rest of the page that it belongs to
      untracked(() => this.overview.poll());
    });
  }

  protected toggleShowAll(): void {
    this.showAll.update((all) => !all);
  }
}
