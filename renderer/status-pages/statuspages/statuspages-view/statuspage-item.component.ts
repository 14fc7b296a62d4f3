import { Component, computed, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../../shared/actions';
import { valuesOf } from '../../../shared/records';
import { marker } from '../../../shared/translation/marker';
import type { StatuspageItem, StatuspageItemType } from '../statuspages.records';
import type { OpenBlocks } from './open-blocks';

/** The controller and action of an object's own page, which are also the right to open it. */
const objectPages: Readonly<Record<StatuspageItemType, readonly [string, string]>> = {
  host: ['hosts', 'browser'],
  service: ['services', 'browser'],
  hostgroup: ['hostgroups', 'extended'],
  servicegroup: ['servicegroups', 'extended'],
};

/** One object of a status page: its name there, how it is, since when, and who is on it. */
@Component({
  selector: 'vtx-statuspage-item',
  imports: [LabelLinkComponent, TranslocoPipe],
  templateUrl: './statuspage-item.component.html',
  styleUrl: './statuspage-item.component.scss',
})
export class StatuspageItemComponent {
  readonly item = input.required<StatuspageItem>();
  readonly showAcknowledgements = input.required<boolean>();
  readonly showDowntimes = input.required<boolean>();
  readonly itemKey = input.required<string>();
  readonly open = input.required<OpenBlocks>();
  readonly toggled = output<string>();
  protected readonly page = computed(() => objectPages[this.item().type] ?? ['', '']);
  protected readonly isProblem = computed(() => this.item().cumulatedColorId > 0);
  protected readonly acknowledgements = computed(() => valuesOf(this.item().acknowledgeData));
  protected readonly downtimes = computed(() => {
    const { downtimeData, plannedDowntimeData } = this.item();
    if (!this.showDowntimes()) return [];
    return [
      { block: 'current', text: marker('current maintenances'), rows: valuesOf(downtimeData) },
      {
        block: 'planned',
        text: marker('scheduled maintenances for the next 10 days'),
        rows: valuesOf(plannedDowntimeData),
      },
    ].filter(({ rows }) => rows.length > 0);
  });

  protected isOpen(block: string): boolean {
    return this.open()[`${this.itemKey()} ${block}`] ?? false;
  }

  protected toggle(block: string): void {
    this.toggled.emit(`${this.itemKey()} ${block}`);
  }
}
