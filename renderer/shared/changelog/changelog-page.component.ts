import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { BackButtonDirective } from '../history';
import { Column, ListPageComponent, PageTab, RowTemplateDirective } from '../lists';
import { marker } from '../translation/marker';
import type { changelogList } from './changelog-list';
import { ChangelogsEntryComponent } from './changelogs-entry.component';

/** The page of a change log: of the whole configuration, of a module or of one object. */
@Component({
  selector: 'vtx-changelog-page',
  imports: [BackButtonDirective, ChangelogsEntryComponent, ListPageComponent, RowTemplateDirective, TranslocoPipe],
  template: `
    @let log = changes();
    <vtx-list-page
      section="Change log"
      sectionUrl="/changelogs/index"
      module=""
      heading="Change log"
      icon="fa-solid fa-timeline"
      [subheading]="subheading()"
      [tabs]="tabs()"
      [list]="log.list"
      [columns]="columns"
      [filterFields]="log.filterFields()"
    >
      @if (fallback()) {
        <button listBack type="button" class="btn btn-default" vtxBackButton [fallbackUrl]="fallback()">
          <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
        </button>
      }
      <ng-template [vtxRow]="log.list" let-entry><vtx-changelogs-entry [changelogentry]="entry" /></ng-template>
    </vtx-list-page>
  `,
})
export class ChangelogPageComponent {
  readonly changes = input.required<ReturnType<typeof changelogList>>();
  readonly subheading = input('overview');
  readonly tabs = input<readonly PageTab[]>([]);
  /** With it the page offers the way back. */
  readonly fallback = input('');
  protected readonly columns: Column[] = [
    { heading: marker('Date'), width: 10 },
    { heading: marker('Action'), icon: 'fa-solid fa-bolt', width: 3.5 },
    { heading: marker('Change // of an object'), width: 20, grow: 1 },
  ];
}
