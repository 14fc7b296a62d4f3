import { Component, computed, inject, input } from '@angular/core';
import { DowntimesService } from '../downtimes/downtimes.service';
import { kindOf, ObjectKind } from '../states';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';
import { DetailsPanelComponent } from './details-panel.component';
import { HoverDetailsDirective } from './hover-details.directive';
import { downtimeRows } from './monitoring-details';

/** Marks an object that is in a planned downtime; resting on it tells who planned it and for how long. */
@Component({
  selector: 'vtx-downtime-icon',
  imports: [DetailsPanelComponent, HoverDetailsDirective],
  template: `
    <i
      class="fa-solid fa-power-off"
      vtxHoverDetails
      #hover="vtxHoverDetails"
      [hoverTemplate]="panel"
      [hoverRequest]="request"
      [hoverRight]="right()"
      [hoverTitle]="translator.translate(title)"
    ></i>
    <ng-template #panel>
      @let downtime = hover.details();
      <vtx-details-panel
        [heading]="kind().texts.inDowntime"
        [rows]="downtime && rowsOf(downtime)"
        [barWidths]="['100%', '10rem', '7rem', '5rem']"
      />
    </ng-template>
  `,
})
export class DowntimeIconComponent {
  readonly type = input<ObjectKind['controller']>('hosts');
  readonly objectId = input<number | string>(0);
  protected readonly kind = computed(() => kindOf(this.type()));
  protected readonly right = computed(() => [this.type(), 'browser']);
  protected readonly title = marker('Scheduled maintenance');
  protected readonly translator = inject(Translator);
  protected readonly rowsOf = downtimeRows;
  private readonly downtimes = inject(DowntimesService);
  protected readonly request = () =>
    this.objectId() ? this.downtimes.getDowntimeTooltipDetails(this.objectId(), this.type()) : undefined;
}
