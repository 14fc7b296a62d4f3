import { Component, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { copyForm, CopyField, CopyPageComponent, CopyRow } from '../../shared/forms';
import { valuesOf } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { GrafanaUserdashboardsService } from '../grafana-userdashboards.service';
import { userdashboardList } from '../grafana.rules';

interface UserdashboardCopy extends CopyRow {
  Source: { id: number; name: string };
  Dashboard: { name: string };
}

@Component({
  selector: 'vtx-grafana-userdashboards-copy',
  imports: [CopyPageComponent],
  template: `
    <vtx-copy-page
      section="User Dashboards"
      subheading="User defined Grafana dashboards"
      icon="fa-solid fa-chart-area"
      sourceLabel="Source dashboard:"
      submitLabel="Copy Grafana dashboards"
      model="Dashboard"
      [fallback]="list"
      [form]="form"
      [fields]="fields"
    />
  `,
})
export class GrafanaUserdashboardsCopyComponent {
  readonly ids = input.required<string>();
  private readonly dashboards = inject(GrafanaUserdashboardsService);
  protected readonly list = userdashboardList;
  protected readonly fields: readonly CopyField[] = [
    {
      name: 'name',
      label: marker('Name'),
      help: marker(' Name of the new user defined Grafana dashboard'),
      required: true,
    },
  ];
  protected readonly form = copyForm<UserdashboardCopy>({
    ids: this.ids,
    load: (ids) =>
      this.dashboards
        .getUserDashboardsCopy(ids)
        .pipe(
          map((sources) =>
            valuesOf(sources).map(({ id, name }) => ({ Source: { id, name }, Dashboard: { name }, Error: null })),
          ),
        ),
    save: (rows) => this.dashboards.saveUserDashboardsCopy(rows),
    fallback: userdashboardList,
  });
}
