import { Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { asRecord } from '../../../shared/records';
import { WidgetSettingsService } from '../../base-widget';
import type {
  SlaCalendarAnswer,
  SlasSummaryAnswer,
  SlasSummaryConfig,
  SlaSummaryAnswer,
  SlaWidgetAnswer,
  SlaWidgetConfig,
} from './sla-widget.records';

/** Settings of a widget that shows one agreement. */
abstract class OneSlaService<Answer extends { sla?: object | null }> extends WidgetSettingsService<
  Answer,
  SlaWidgetConfig
> {
  protected override readonly idTravels = 'in the body';
  protected override readonly expects = ['config'];

  protected override defaults(): SlaWidgetConfig {
    return { Sla: { id: null } };
  }

  override loadWidgetConfig(widgetId: string): Observable<Answer> {
    return super.loadWidgetConfig(widgetId).pipe(map((answer) => ({ ...answer, sla: asRecord(answer.sla) })));
  }
}

@Injectable({ providedIn: 'root' })
export class SlaWidgetService extends OneSlaService<SlaWidgetAnswer> {
  readonly path = '/sla_module/slas/slaWidget.json';
}

@Injectable({ providedIn: 'root' })
export class SlaSummaryWidgetService extends OneSlaService<SlaSummaryAnswer> {
  readonly path = '/sla_module/slas/slaSummaryWidget.json';
}

@Injectable({ providedIn: 'root' })
export class SlaCalendarWidgetService extends OneSlaService<SlaCalendarAnswer> {
  readonly path = '/sla_module/slas/slaCalendarWidget.json';
}

@Injectable({ providedIn: 'root' })
export class SlasSummaryWidgetService extends WidgetSettingsService<SlasSummaryAnswer, SlasSummaryConfig> {
  readonly path = '/sla_module/slas/slasSummaryWidget.json';
  protected override readonly idTravels = 'in the body';
  protected override readonly expects = ['config'];

  protected override defaults(): SlasSummaryConfig {
    return { Slas: { name: '', description: '' } };
  }
}
