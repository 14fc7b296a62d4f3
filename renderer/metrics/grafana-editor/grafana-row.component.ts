import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { DashboardRow, panelsInRow } from './dashboard-content';
import { EditedDashboard } from './edited-dashboard';
import { GrafanaPanelComponent } from './grafana-panel.component';

@Component({
  selector: 'vtx-grafana-row',
  imports: [GrafanaPanelComponent, TranslocoPipe],
  template: `
    <section class="card">
      <header class="card-header">
        <h2>{{ 'Row' | transloco }}: {{ rowIndex() + 1 }}</h2>
        @if (row().panels.length < panelsInRow) {
          <button type="button" class="btn btn-sm btn-default" (click)="dashboard.addPanel(row().key)">
            <i class="fa-solid fa-plus" aria-hidden="true"></i> {{ 'Add Panel' | transloco }}
          </button>
        }
        <button type="button" class="btn btn-sm btn-ghost" (click)="dashboard.removeRow(row().key)">
          <i class="fa-solid fa-trash" aria-hidden="true"></i> {{ 'Remove Row' | transloco }}
        </button>
      </header>
      <div class="card-body panels">
        @for (panel of row().panels; track panel.id) {
          <vtx-grafana-panel [panel]="panel" />
        } @empty {
          <p class="empty">{{ 'This row has no panels yet.' | transloco }}</p>
        }
      </div>
    </section>
  `,
  styles: `
    .card-header {
      align-items: center;
      display: flex;
      gap: var(--vtx-space-2);
    }

    h2 {
      flex: 1;
      font-size: var(--vtx-text-lg);
      margin: 0;
    }

    .panels {
      display: grid;
      gap: var(--vtx-space-3);
      grid-auto-columns: minmax(0, 1fr);
      grid-auto-flow: column;
    }

    .empty {
      color: var(--vtx-ink-muted);
      margin: 0;
      text-align: center;
    }
  `,
})
export class GrafanaRowComponent {
  readonly row = input.required<DashboardRow>();
  readonly rowIndex = input(0);
  protected readonly dashboard = inject(EditedDashboard);
  protected readonly panelsInRow = panelsInRow;
}
