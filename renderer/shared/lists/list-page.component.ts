import {
  booleanAttribute,
  Component,
  computed,
  contentChild,
  effect,
  inject,
  input,
  TemplateRef,
  untracked,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { PageComponent } from '../pages/page.component';
import { RefreshButtonComponent } from '../pages/refresh-button.component';
import { leaveOnRefusal } from '../pages/refusal';
import { PermissionPath } from '../permissions/check-permission';
import { PermissionsService } from '../permissions/permissions.service';
import { Translator } from '../translation/translator.service';
import type { Action, PageTab, RowAction } from './actions';
import type { Column } from './columns';
import { columnFilters, FilterField, filterSummary, isSource, restrictingFields } from './filter-fields';
import { ListCardComponent } from './list-card.component';
import type { ShownList } from './list-options';
import { ObjectEntry, rightTo, SelectionEntry } from './object-actions';
import {
  GroupRowTemplateDirective,
  RowContext,
  RowTemplateDirective,
  RowDetailsTemplateDirective,
} from './row-template.directive';

/**
 * The page of a list: heading, tabs, tool bar, filter panel, table, mass actions and paging, all from data. What is
 * special to a list stands inside: its row template, its modals, `listNotice` above, `listBack` and `listTools` in the
 * tool bar and `listFilter` beside the tabs.
 */
@Component({
  selector: 'vtx-list-page',
  imports: [ListCardComponent, PageComponent, RefreshButtonComponent, RouterLink, TranslocoPipe],
  templateUrl: './list-page.component.html',
  styleUrl: './list-page.component.scss',
})
export class ListPageComponent<Row> {
  readonly list = input.required<ShownList<Row>>();
  readonly heading = input.required<string>();
  readonly subheading = input('');
  readonly icon = input('');
  /** The way above the heading, as on every page: the list that this one belongs to, or this list itself. */
  readonly section = input('');
  readonly sectionUrl = input('');
  readonly module = input<string>();
  readonly showsWay = input(false, { transform: booleanAttribute });
  /** Lists that belong together, each shown to those who may open it. */
  readonly tabs = input<readonly PageTab[]>([]);
  readonly columns = input.required<readonly Column[]>();
  readonly filterFields = input<readonly FilterField[]>([]);
  /** A list with a controller offers "New", unless its objects come from somewhere else. */
  readonly canAdd = input(true);
  /** Where it leads, for lists without a controller or with another way in. */
  readonly newUrl = input('');
  readonly newPermission = input<PermissionPath>('');
  /** The menu of a row: names of usual entries, and entries of the screen's own. */
  readonly rowActions = input<readonly (ObjectEntry | RowAction<Row>)[]>([]);
  /** Buttons for the ticked rows, likewise; with any, the rows can be ticked. */
  readonly massActions = input<readonly (SelectionEntry | Action)[]>([]);
  /** More of them, in the menu "More actions". */
  readonly moreActions = input<readonly Action[]>([]);
  /** Cells that several screens share; else they stand inside as `vtxRow`. */
  readonly rowTemplate = input<TemplateRef<RowContext<Row>>>();
  /** Stands in place of the table: another view of what the same filter lets through, such as a chart. */
  readonly view = input<TemplateRef<unknown>>();

  protected readonly rows = contentChild<RowTemplateDirective<Row>>(RowTemplateDirective);
  protected readonly details = contentChild<RowDetailsTemplateDirective<Row>>(RowDetailsTemplateDirective);
  protected readonly groups = contentChild<GroupRowTemplateDirective<Row>>(GroupRowTemplateDirective);
  protected readonly fields = computed((): FilterField[] => {
    const { givenIds } = this.list().options;
    return [
      ...this.filterFields(),
      ...(givenIds ? [{ kind: 'given' as const, label: this.heading(), key: givenIds }] : []),
    ];
  });
  protected readonly allFields = computed(() => [...columnFilters(this.columns()), ...this.fields()]);
  private readonly translator = inject(Translator);
  /** A list must not look complete while a filter that nobody sees leaves rows out. */
  protected readonly restrictions = computed(() =>
    filterSummary(this.allFields(), this.list().filterValues, (text) => this.translator.translate(text)),
  );
  private readonly permissions = inject(PermissionsService);
  protected readonly addUrl = computed(() => {
    const { controller } = this.list().options;
    if (this.newUrl()) return this.permissions.may(this.newPermission()) ? this.newUrl() : '';
    if (!controller || !this.canAdd()) return '';
    return this.permissions.may(rightTo(controller, 'add')) ? `/${controller}/add` : '';
  });

  constructor() {
    // What is chosen by its id is named in the summary, also while the panel is closed
    effect(() => {
      for (const field of restrictingFields(this.allFields(), this.list().filterValues)) {
        const source = field.kind === 'options' && isSource(field.options) ? field.options : undefined;
        untracked(() => {
          source?.begin();
          source?.nameChosen?.();
        });
      }
    });
    leaveOnRefusal(() => this.list().failure());
  }
}
