import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { valuesOf } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import type { HostdefaultDetails } from './importers.records';
import { matchFields } from './importers.rules';

interface Assignment {
  field: string;
  regex: string;
  gives: string;
}

const labels: Readonly<Record<string, string>> = Object.fromEntries(matchFields.map(({ key, value }) => [key, value]));

/** What hosts get from host defaults: their template and container, and what follows from expressions. */
@Component({
  selector: 'vtx-hostdefault-details',
  imports: [TranslocoPipe],
  template: `
    @let given = hostdefaults();
    <dl>
      <div>
        <dt>{{ 'Host template' | transloco }}</dt>
        <dd>{{ given.hosttemplate?.name || '–' }}</dd>
      </div>
      <div>
        <dt>{{ 'Container' | transloco }}</dt>
        <dd>{{ given.container?.name || '–' }}</dd>
      </div>
      @if (sharing(); as names) {
        <div>
          <dt>{{ 'Shared containers' | transloco }}</dt>
          <dd>{{ names }}</dd>
        </div>
      }
    </dl>
    @for (list of lists(); track list.heading) {
      <table>
        <thead>
          <tr>
            @if (list.hasField) {
              <th>{{ 'Field to match' | transloco }}</th>
            }
            <th>{{ 'RegEx that needs to match' | transloco }}</th>
            <th>{{ list.heading | transloco }}</th>
          </tr>
        </thead>
        <tbody>
          @for (entry of list.entries; track $index) {
            <tr>
              @if (list.hasField) {
                <td>{{ entry.field | transloco }}</td>
              }
              <td>
                <code>{{ entry.regex }}</code>
              </td>
              <td>{{ entry.gives }}</td>
            </tr>
          }
        </tbody>
      </table>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--vtx-space-2);
      padding-block-start: var(--vtx-space-3);
      font-size: var(--vtx-text-sm);
    }

    dl {
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-1) var(--vtx-space-5);
      margin: 0;
    }

    div {
      display: flex;
      gap: var(--vtx-space-2);
    }

    dt,
    th {
      color: var(--vtx-ink-muted);
      font-weight: normal;
    }

    dd {
      margin: 0;
    }

    table {
      inline-size: 100%;
      table-layout: fixed;
    }

    th,
    td {
      overflow-wrap: anywhere;
      padding: 0.125rem var(--vtx-space-3) 0.125rem 0;
      vertical-align: top;
    }

    td {
      border-block-start: 1px solid var(--vtx-line);
    }
  `,
})
export class HostdefaultDetailsComponent {
  readonly hostdefaults = input.required<HostdefaultDetails>();

  protected readonly sharing = computed(() =>
    valuesOf(this.hostdefaults().hostdefaults_to_containers_sharing)
      .map(({ name }) => name)
      .join(', '),
  );

  protected readonly lists = computed(() => {
    const given = this.hostdefaults();
    const entries = <Rule extends { field?: string; regex: string }>(
      rules: readonly Rule[] | undefined,
      nameOf: (rule: Rule) => string | undefined,
    ): Assignment[] =>
      valuesOf(rules).map((rule) => ({
        field: labels[rule.field ?? ''] ?? '',
        regex: rule.regex,
        gives: nameOf(rule) ?? '–',
      }));
    return [
      {
        heading: marker('Service template'),
        hasField: true,
        entries: entries(given.hostdefaults_to_servicetemplates, (rule) => rule.servicetemplate?.template_name),
      },
      {
        heading: marker('Service template group'),
        hasField: true,
        entries: entries(
          given.hostdefaults_to_servicetemplategroups,
          (rule) => rule.servicetemplategroup?.container?.name,
        ),
      },
      {
        heading: marker('Agent check'),
        hasField: false,
        entries: entries(given.hostdefaults_to_agentchecks, (rule) => rule.agentcheck?.name),
      },
      {
        heading: marker('Service template (external monitoring)'),
        hasField: false,
        entries: entries(
          given.hostdefaults_to_servicetemplates_external_monitoring,
          (rule) => rule.servicetemplate?.template_name,
        ),
      },
    ].filter((list) => list.entries.length > 0);
  });
}
