import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { HoverDetailsDirective } from './hover-details.directive';
import { TimeperiodDetailsTooltipService } from './timeperiod-details-tooltip.service';
import { dayNames, weekOf } from './week';
import { valuesOf } from '../../shared/records';

/** Stands beside a select of time periods: resting on it shows the week of the chosen one. */
@Component({
  selector: 'vtx-timeperiod-details-tooltip',
  imports: [HoverDetailsDirective, TranslocoPipe],
  templateUrl: './timeperiod-details-tooltip.component.html',
  styleUrl: './timeperiod-details-tooltip.component.scss',
})
export class TimeperiodDetailsTooltipComponent {
  readonly timeperiodId = input<number | string | null>(0);
  protected readonly dayNames = dayNames;
  private readonly service = inject(TimeperiodDetailsTooltipService);
  protected readonly request = () => {
    const id = this.timeperiodId();
    return Number(id) > 0 ? this.service.loadTimeperiodDetails(id!) : undefined;
  };
  protected readonly weekOf = (ranges: Parameters<typeof weekOf>[0]) => weekOf(valuesOf(ranges));
}
