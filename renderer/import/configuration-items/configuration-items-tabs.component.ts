import { Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { PageTabsComponent } from '../../shared/pages/page-tabs.component';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { marker } from '../../shared/translation/marker';

type Way = 'export' | 'import';

const ways: readonly { key: Way; label: string }[] = [
  { key: 'export', label: marker('Export') },
  { key: 'import', label: marker('Import') },
];

/** The two ways of configuration items: out of a server, and into one. */
@Component({
  selector: 'vtx-configurationitems-tabs',
  imports: [PageTabsComponent],
  template: `<vtx-page-tabs [tabs]="tabs()" [selected]="open()" (selectedChange)="go($event)" />`,
})
export class ConfigurationitemsTabsComponent {
  readonly open = input.required<Way>();
  private readonly router = inject(Router);
  private readonly permissions = inject(PermissionsService);
  protected readonly tabs = computed(() =>
    ways.filter(({ key }) => this.permissions.may(`ImportModule.configurationitems.${key}`)),
  );

  protected go(way: Way): void {
    void this.router.navigate(['/import_module/configurationitems', way]);
  }
}
