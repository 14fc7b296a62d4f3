import { Component, computed, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { Observable } from 'rxjs';
import { LabelLinkComponent } from '../../shared/actions';
import { BackButtonDirective } from '../../shared/history';
import {
  Column,
  FilterField,
  FilterValues,
  ListAnswer,
  ListPageComponent,
  ListState,
  RowTemplateDirective,
  ShownList,
} from '../../shared/lists';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import type { QueryParameters } from '../../shared/requests';
import { marker } from '../../shared/translation/marker';
import type { MemberGroupRow } from './member-groups.records';
import { memberGroupListFilter, memberGroupListParams } from './member-groups.rules';

/** Make it in a screen's field initialiser; `vtx-member-group-list` shows it. */
export function memberGroupList<Answer extends ListAnswer>(options: {
  controller: 'hostgroups' | 'servicegroups';
  load: (parameters: QueryParameters, filter: object) => Observable<Answer>;
  rows: (answer: Answer) => readonly MemberGroupRow[];
}): ListState<MemberGroupRow, Answer> {
  const freshFilter = () => memberGroupListFilter(options.controller === 'hostgroups' ? 'Hostgroups' : 'Servicegroups');
  const filter = signal<FilterValues>(freshFilter());
  return new ListState<MemberGroupRow, Answer>({
    controller: options.controller,
    parameters: memberGroupListParams,
    filter,
    resetFilter: () => filter.set(freshFilter()),
    load: (parameters) => options.load(parameters, filter()),
    rows: options.rows,
    item: ({ id, container }) => ({ id, displayName: container.name }),
    mayEdit: (row) => row.allowEdit ?? row.allow_edit ?? false,
  });
}

/** The groups of hosts or of services. */
@Component({
  selector: 'vtx-member-group-list',
  imports: [BackButtonDirective, LabelLinkComponent, ListPageComponent, RowTemplateDirective, TranslocoPipe],
  template: `
    <vtx-list-page
      subheading="overview"
      [heading]="heading()"
      [icon]="icon()"
      [list]="list()"
      [columns]="columns()"
      [filterFields]="filterFields()"
      [canAdd]="false"
      [massActions]="massActions()"
    >
      <button
        listBack
        type="button"
        class="btn btn-default"
        vtxBackButton
        [fallbackUrl]="'/' + controller() + '/index'"
      >
        <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
      </button>
      <ng-template [vtxRow]="list()" let-row>
        <div role="cell" class="d-flex align-items-center">
          <span class="vtx-cut" [title]="row.container.name">
            <vtx-label-link
              [objectId]="row.id"
              [route]="'/' + controller() + '/extended'"
              [permissions]="controller() + '.extended'"
              >{{ row.container.name }}</vtx-label-link
            >
          </span>
          @if (row.hasSLAHosts && showsSlas()) {
            <a
              class="badge vtx-setting ms-2"
              [href]="'/hostgroups/extended/' + row.id + ';selectedTab=SlaHostsStatus'"
              [title]="'SLA host status overview' | transloco"
            >
              <i class="fa-solid fa-award" aria-hidden="true"></i> SLA
            </a>
          }
          @if (row.additionalInformationExists && showsImports()) {
            <a
              class="badge vtx-setting ms-2"
              [href]="'/import_module/ImportedHostgroups/dependencyTree/' + row.id"
              [title]="'Dependency tree' | transloco"
            >
              <i class="fa-solid fa-database" aria-hidden="true"></i> CMDB
            </a>
          }
        </div>
        <div role="cell" [title]="row.description">{{ row.description }}</div>
      </ng-template>
    </vtx-list-page>
  `,
})
export class MemberGroupListComponent {
  readonly list = input.required<ShownList<MemberGroupRow>>();
  readonly heading = input.required<string>();
  readonly icon = input.required<string>();
  /** Heading and hint of the name's column. */
  readonly nameTexts = input.required<{ heading: string; placeholder: string }>();
  private readonly permissions = inject(PermissionsService);
  protected readonly controller = computed(() => this.list().options.controller ?? '');
  protected readonly showsSlas = computed(() =>
    this.offers('SLAModule', 'slamodule.slas.slahostgrouphostsstatusoverview'),
  );
  protected readonly showsImports = computed(() =>
    this.offers('ImportModule', 'importmodule.importedhostgroups.dependencytree'),
  );
  /** A service group is copied from its own page. */
  protected readonly massActions = computed(() =>
    this.controller() === 'hostgroups' ? (['copy', 'delete'] as const) : (['delete'] as const),
  );
  private readonly model = computed(() => (this.controller() === 'hostgroups' ? 'Hostgroups' : 'Servicegroups'));
  protected readonly columns = computed((): Column[] => [
    { heading: this.nameTexts().heading, sort: 'Containers.name', width: 18, grow: 1 },
    { heading: marker('Description'), sort: `${this.model()}.description`, width: 12, grow: 1 },
  ]);
  protected readonly filterFields = computed((): FilterField[] => [
    {
      kind: 'text',
      label: this.nameTexts().heading,
      placeholder: this.nameTexts().placeholder,
      key: 'Containers.name',
    },
    {
      kind: 'text',
      label: marker('Description'),
      placeholder: marker('Filter by description'),
      key: `${this.model()}.description`,
    },
    { kind: 'tags', label: marker('Tags'), placeholder: marker('Filter by tags'), key: `${this.model()}.keywords` },
    {
      kind: 'tags',
      label: marker('Excluded tags'),
      placeholder: marker('Filter by excluded tags'),
      key: `${this.model()}.not_keywords`,
    },
  ]);

  private offers(module: string, permission: string): boolean {
    return this.permissions.installedModules().includes(module) && this.permissions.may(permission);
  }
}
