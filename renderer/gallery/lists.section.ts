import { Component, inject, input } from '@angular/core';
import type { HostListAnswer } from '../hosts/hosts.records';
import { hostStatusRows } from '../hosts/hosts.rules';
import { HoststatusIconComponent } from '../monitoring/states';
import { Column, ListCardComponent, listProviders, ListState, RowTemplateDirective } from '../shared/lists';
import { ServerRequests } from '../shared/requests';

/** A list as a dashboard holds it: small, with a filter of its own, and loading by itself. */
@Component({
  selector: 'vtx-small-list',
  imports: [HoststatusIconComponent, ListCardComponent, RowTemplateDirective],
  providers: [listProviders],
  template: `
    <vtx-list-card class="fills" [list]="list" [columns]="columns">
      <ng-template [vtxRow]="list" let-row>
        <div role="cell"><vtx-hoststatus-icon [hoststatus]="row.Hoststatus" /></div>
        <div role="cell">{{ row.Host.name }}</div>
      </ng-template>
    </vtx-list-card>
  `,
  styles: `
    :host {
      block-size: 100%;
      display: block;
    }
  `,
})
export class SmallListComponent {
  readonly interval = input(2000);
  private readonly requests = inject(ServerRequests);
  protected readonly list = new ListState({
    ...hostStatusRows,
    small: true,
    parameters: () => ({ ...firstPage, 'filter[Hosts.name]': '' }),
    load: (parameters) => this.requests.read<HostListAnswer>('/hosts/index.json', parameters),
  });
  protected readonly columns: Column[] = [
    { heading: 'State', icon: 'fa-solid fa-desktop', sort: 'Hoststatus.current_state', width: 2.5 },
    { heading: 'Host name', sort: 'Hosts.name', filter: { kind: 'text' }, width: 8, grow: 1 },
  ];

  constructor() {
    this.list.hideFilter.set(false);
    this.list.pollEvery(this.interval());
  }
}

const firstPage = { angular: true, scroll: true, sort: 'Hosts.name', page: 1, direction: 'asc', limit: 25 } as const;

@Component({
  selector: 'vtx-lists-section',
  imports: [SmallListComponent],
  template: `
    <h2>Twelve lists in cards, each loading by itself</h2>
    <div class="grid">
      @for (place of places; track place) {
        <div class="card"><vtx-small-list /></div>
      }
    </div>
  `,
  styles: `
    .grid {
      display: grid;
      gap: var(--vtx-space-3);
      grid-template-columns: repeat(4, 1fr);
    }

    .card {
      block-size: 18rem;
      overflow: hidden;
    }
  `,
})
export class ListsSection {
  protected readonly places = Array.from({ length: 12 }, (_, index) => index);
}
