import { Component, input } from '@angular/core';
import type { ReportedStretch } from './made-report.records';

/** Outages or downtimes under a heading. */
@Component({
  selector: 'vtx-report-stretches',
  template: `
    <h5><i [class]="'fa-solid ' + icon()" aria-hidden="true"></i> {{ heading() }}</h5>
    <table class="table table-sm">
      <tbody>
        @for (stretch of stretches(); track $index) {
          <tr>
            <td class="time">{{ stretch.start_time }} – {{ stretch.end_time }}</td>
            <td class="length">{{ stretch.duration }}</td>
            <td>{{ textOf(stretch) }}</td>
          </tr>
        }
      </tbody>
    </table>
  `,
  styles: `
    :host {
      display: block;
      margin-block: var(--vtx-space-2);
      padding-inline-start: var(--vtx-space-5);
    }

    h5 {
      color: var(--vtx-ink-muted);
      font-size: var(--vtx-text-sm);
      font-weight: 600;
      margin-block-end: var(--vtx-space-1);
    }

    table {
      font-size: var(--vtx-text-sm);
      margin: 0;
      table-layout: fixed;
    }

    .time {
      inline-size: 18rem;
    }

    .length {
      inline-size: 10rem;
    }

    td:last-child {
      overflow-wrap: anywhere;
    }
  `,
})
export class ReportStretchesComponent {
  /** Translated. */
  readonly heading = input.required<string>();
  readonly icon = input.required<string>();
  readonly stretches = input.required<readonly ReportedStretch[]>();

  protected textOf({ output, author_name, comment_data }: ReportedStretch): string {
    return output ?? [author_name, comment_data].filter(Boolean).join(': ');
  }
}
