import { Component, computed, inject, input, numberAttribute, OnInit, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { ObjectUuidComponent } from '../../shared/clipboard';
import { BackButtonDirective } from '../../shared/history';
import { Loaded, LoadedDirective } from '../../shared/loaders';
import { PageComponent } from '../../shared/pages/page.component';
import { leaveOnRefusal } from '../../shared/pages/refusal';
import { DependencyTreeComponent } from '../cmdb/dependency-tree/dependency-tree.component';
import { OnlineOfflineComponent } from '../cmdb/online-offline.component';
import { ImportedhostgroupsService } from './imported-hostgroups.service';

/** Where a host group of the monitoring came from, and what the CMDB knows to depend on it. */
@Component({
  selector: 'vtx-imported-hostgroups-dependency-tree',
  imports: [
    BackButtonDirective,
    DependencyTreeComponent,
    LabelLinkComponent,
    LoadedDirective,
    ObjectUuidComponent,
    OnlineOfflineComponent,
    PageComponent,
    TranslocoPipe,
  ],
  template: `
    <vtx-page icon="fa-solid fa-sitemap" [heading]="name()" [subtitle]="'Dependency tree' | transloco">
      <ng-container pageActions>
        @if (group.value()?.hostgroup?.uuid; as uuid) {
          <vtx-object-uuid [uuid]="uuid" />
        }
        <button type="button" class="btn btn-default" vtxBackButton fallbackUrl="/hostgroups/index">
          <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
        </button>
      </ng-container>
      <section *vtxLoaded="group; let origin; height: '30rem'" class="card">
        <div class="card-header d-flex align-items-center gap-2">
          <h2>
            <vtx-label-link
              route="/import_module/ExternalSystems/edit"
              permissions="ImportModule.ExternalSystems.edit"
              [objectId]="origin.external_system?.id"
              >{{ origin.external_system?.name }}</vtx-label-link
            >
          </h2>
          <vtx-online-offline [isOnline]="isConnected()" />
        </div>
        <div class="card-body">
          <vtx-dependency-tree
            type="hostgroup"
            [objectId]="id()"
            [name]="origin.name"
            (externalSystemConnected)="isConnected.set($event)"
          />
        </div>
      </section>
    </vtx-page>
  `,
})
export class ImportedHostgroupsDependencyTreeComponent implements OnInit {
  /** The group's id in the monitoring. */
  readonly id = input.required({ transform: numberAttribute });
  private readonly hostgroups = inject(ImportedhostgroupsService);
  protected readonly group = new Loaded({ load: () => this.hostgroups.getDependencyTree(this.id()) });
  protected readonly name = computed(() => this.group.value()?.name ?? '');
  protected readonly isConnected = signal(false);

  constructor() {
    leaveOnRefusal(() => this.group.failure());
  }

  ngOnInit(): void {
    this.group.load();
  }
}
