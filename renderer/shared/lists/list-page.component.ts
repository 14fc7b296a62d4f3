import { CdkMenu, CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, computed, contentChild, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { TableLoaderComponent } from '../loaders';
import { PageComponent } from '../pages/page.component';
import type { PermissionPath } from '../permissions/check-permission';
import { PermissionsService } from '../permissions/permissions.service';
import type { Action, PageTab, RowAction } from './actions';
import type { Column } from './columns';
import type { FilterField } from './filter-fields';
import { ListFilterComponent } from './list-filter.component';
import type { ShownList } from './list-state';
import { ListTableComponent } from './list-table.component';
import { NoRecordsComponent } from './no-records.component';
import { PaginateOrScrollComponent } from './paginate-or-scroll.component';
import { GroupRowTemplateDirective, RowTemplateDirective } from './row-template.directive';
import { SelectAllComponent } from './select-all.component';

/**
 * The page of a list: heading, tabs, tool bar, filter panel, table, mass actions and paging, all from data. What is
 * special to a list stands inside: its row template, its modals, `listNotice` above and `listTools` in the tool bar.
 */
@Component({
  selector: 'vtx-list-page',
  imports: [
    CdkMenu,
    CdkMenuItem,
    CdkMenuTrigger,
    ListFilterComponent,
    ListTableComponent,
    NoRecordsComponent,
    PageComponent,
    PaginateOrScrollComponent,
    RouterLink,
    SelectAllComponent,
    TableLoaderComponent,
    TranslocoPipe,
  ],
  templateUrl: './list-page.component.html',
  styleUrl: './list-page.component.scss',
})
export class ListPageComponent<Row> {
  readonly list = input.required<ShownList<Row>>();
  readonly heading = input.required<string>();
  readonly subheading = input('');
  readonly icon = input('');
  /** Lists that belong together, each shown to those who may open it. */
  readonly tabs = input<readonly PageTab[]>([]);
  readonly columns = input.required<readonly Column[]>();
  readonly filterFields = input<readonly FilterField[]>([]);
  readonly newUrl = input('');
  readonly newPermission = input<PermissionPath>('');
  readonly rowActions = input<readonly RowAction<Row>[]>([]);
  /** Buttons for the ticked rows; with any, the rows can be ticked. */
  readonly massActions = input<readonly Action[]>([]);
  /** More of them, in the menu "More actions". */
  readonly moreActions = input<readonly Action[]>([]);

  protected readonly rowTemplate = contentChild<RowTemplateDirective<Row>>(RowTemplateDirective);
  protected readonly groupTemplate = contentChild<GroupRowTemplateDirective<Row>>(GroupRowTemplateDirective);
  private readonly permissions = inject(PermissionsService);

  protected readonly shownTabs = computed(() => this.tabs().filter((tab) => this.may(tab.permission)));
  protected readonly shownMassActions = computed(() =>
    this.massActions().filter((action) => this.may(action.permission)),
  );
  protected readonly shownMoreActions = computed(() =>
    this.moreActions().filter((action) => this.may(action.permission)),
  );
  protected readonly selectable = computed(() => this.massActions().length + this.moreActions().length > 0);
  protected readonly mayAdd = computed(() => this.newUrl() !== '' && this.may(this.newPermission()));

  private may(permission: PermissionPath | undefined): boolean {
    return !permission || this.permissions.may(permission);
  }
}
