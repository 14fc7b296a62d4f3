import { Component, computed, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PopoverDirective } from '../../../shared/overlays';
import { LocalNumberPipe } from '../../../shared/pipes/local-number.pipe';
import { TagsPart, tagsOf } from '../status-filter';
import type { OperationsSummaryConfig, TagSummary } from './operations-summary.records';
import type { OperationsSummaryService } from './operations-summary.service';
import { tileShades } from './shades';
import { countOf, problemStates, ringsOf } from './summary-view';

/** One tile for each tag, in the colour of the worst that carries it. */
@Component({
  selector: 'vtx-tag-tiles',
  imports: [LocalNumberPipe, PopoverDirective, TranslocoPipe],
  template: `
    <div class="states">
      @for (state of service().kind.states; track state.value) {
        <button
          type="button"
          class="btn btn-sm btn-ghost"
          [attr.aria-pressed]="!greyed().has(state.value)"
          (click)="toggle(state.value)"
        >
          <i [class]="'fa-solid fa-circle vtx-swatch ' + state.name" aria-hidden="true"></i>
          {{ state.label | transloco }}
        </button>
      }
    </div>
    <div class="tiles">
      @for (tile of tiles(); track tile.name) {
        <div [class]="tile.look" [style.--from]="tile.shades[0]" [style.--to]="tile.shades[1]">
          <a [attr.href]="tile.link" [vtxPopover]="details" popoverPlacement="bottom">
            <b class="vtx-cut">{{ tile.name }}</b>
            <span>
              Σ {{ tile.total | localNumber }} &nbsp; ✖ {{ tile.problems | localNumber }} &nbsp; ⚠
              {{ tile.unhandled | localNumber }}
            </span>
          </a>
          <ng-template #details>
            <div class="details">
              <b class="name">{{ tile.name }}</b>
              <table>
                @for (line of tile.lines; track line.label) {
                  <tr>
                    <th scope="row">
                      <i class="swatch" [style.background]="line.shades?.[0]" aria-hidden="true"></i>
                      {{ line.label | transloco }}
                    </th>
                    <td>{{ line.count | localNumber }}</td>
                  </tr>
                }
              </table>
            </div>
          </ng-template>
        </div>
      }
    </div>
  `,
  styleUrl: './tag-tiles.component.scss',
})
export class TagTilesComponent {
  readonly tags = input.required<Readonly<Record<string, TagSummary>>>();
  readonly service = input.required<OperationsSummaryService>();
  /** The settings that the tags came with. */
  readonly config = input.required<OperationsSummaryConfig>();
  readonly mayList = input(false);
  /** States whose tiles step back. */
  protected readonly greyed = signal<ReadonlySet<number>>(new Set());

  protected readonly tiles = computed(() => {
    const { kind } = this.service();
    const all = kind.states.map(({ value }) => value);
    const total = kind.name === 'host' ? 'Total hosts' : 'Total services';
    return Object.entries(this.tags()).map(([name, tag]) => {
      const { ids } = countOf(tag.state, all);
      const state = kind.states[tag.cumulative_state];
      const rings = ringsOf(kind, tag);
      const [downtime, acknowledged, unhandled] = rings.slice(all.length);
      return {
        name,
        shades: tileShades(kind, state),
        total: tag.total || 0,
        problems: countOf(tag.state, problemStates(kind)).count,
        unhandled: countOf(tag.not_handled, problemStates(kind)).count,
        look: state && !this.greyed().has(state.value) ? `bg-${state.name}` : 'greyed',
        lines: [
          ...rings.slice(0, all.length),
          acknowledged!,
          downtime!,
          unhandled!,
          { label: total, count: tag.total || 0, shades: undefined },
        ],
        link: this.mayList() ? this.service().listOfIds(ids, () => this.listOf(name)) : null,
      };
    });
  });

  /** All that carry the tag, for more than an address can name; a filter by other tags can't be put into it. */
  private listOf(tag: string): string | undefined {
    const service = this.service();
    const key = service.kind.name === 'host' ? 'Hosts.keywords' : 'keywords';
    const isFiltered = service.filter.some(
      (part) => part.key === key && tagsOf(part as TagsPart, this.config()).length > 0,
    );
    return isFiltered ? undefined : service.listOf(this.config(), { [key]: [tag] });
  }

  protected toggle(state: number): void {
    this.greyed.update((greyed) =>
      greyed.has(state) ? new Set([...greyed].filter((other) => other !== state)) : new Set([...greyed, state]),
    );
  }
}
