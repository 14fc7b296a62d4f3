import { Component, computed, inject, input, OnInit } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { MultiSelectComponent } from '../../shared/controls';
import { FieldComponent } from '../../shared/forms';
import { BackButtonDirective } from '../../shared/history';
import { Loaded, LoadedDirective } from '../../shared/loaders';
import { PageComponent } from '../../shared/pages/page.component';
import { leaveOnRefusal } from '../../shared/pages/refusal';
import { valuesOf } from '../../shared/records';
import { SourceTextDirective } from '../shared';
import { ImportedhostgroupsService } from './imported-hostgroups.service';

/** What was read of a host group; nothing here can be changed. */
@Component({
  selector: 'vtx-imported-hostgroups-view',
  imports: [
    BackButtonDirective,
    FieldComponent,
    LoadedDirective,
    MultiSelectComponent,
    PageComponent,
    SourceTextDirective,
    TranslocoPipe,
  ],
  template: `
    <vtx-page
      icon="fa-solid fa-server"
      [heading]="'View imported host group:' | transloco"
      [subtitle]="group.value()?.importedhostgroup?.ImportedHostgroup?.name ?? ''"
      [section]="'Imported host groups' | transloco"
      [sectionUrl]="list"
    >
      <button pageActions type="button" class="btn btn-default" vtxBackButton [fallbackUrl]="list">
        <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
      </button>
      <div *vtxLoaded="group; let answer; height: '16rem'" class="card">
        @let shown = answer.importedhostgroup.ImportedHostgroup;
        <div class="card-body vtx-fields vtx-fields-wide">
          <vtx-field for="name" [label]="'Name' | transloco">
            <input id="name" [vtxSourceText]="shown.name" />
          </vtx-field>
          <vtx-field for="identifier" [label]="'Identifier' | transloco">
            <input id="identifier" [vtxSourceText]="shown.identifier" />
          </vtx-field>
          <vtx-field for="description" [label]="'Description' | transloco">
            <input id="description" [vtxSourceText]="shown.description" />
          </vtx-field>
          <vtx-field for="container" [label]="'Container' | transloco">
            <input id="container" [vtxSourceText]="answer.containerPath" />
          </vtx-field>
          <vtx-field
            for="hosts"
            [label]="'Imported hosts' | transloco"
            [help]="'Predefined connection settings are used to load additional information dynamically' | transloco"
          >
            <vtx-multi-select id="hosts" disabled [options]="hosts()" [value]="hostIds()" />
          </vtx-field>
        </div>
        <footer class="card-footer text-end">
          <button type="button" class="btn btn-default" vtxBackButton [fallbackUrl]="list">
            {{ 'Cancel' | transloco }}
          </button>
        </footer>
      </div>
    </vtx-page>
  `,
})
export class ImportedHostgroupsViewComponent implements OnInit {
  readonly id = input.required<string>();
  protected readonly list = '/import_module/ImportedHostgroups/index';
  private readonly hostgroups = inject(ImportedhostgroupsService);
  protected readonly group = new Loaded({ load: () => this.hostgroups.getView(this.id()) });
  protected readonly hosts = computed(() => {
    const hosts = this.group.value()?.importedhostgroup.ImportedHostgroup.imported_hosts;
    return valuesOf(hosts).map(({ id, name }) => ({ key: id, value: name }));
  });
  protected readonly hostIds = computed(() => this.hosts().map(({ key }) => key));

  constructor() {
    leaveOnRefusal(() => this.group.failure());
  }

  ngOnInit(): void {
    this.group.load();
  }
}
