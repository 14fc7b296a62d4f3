import { Component, inject } from '@angular/core';
import { BaseWidgetComponent, widgetFaces, WidgetsService, WidgetState } from '../../base-widget';
import { DateSheetComponent } from './date-sheet.component';

@Component({
  selector: 'vtx-today-widget',
  imports: [DateSheetComponent, widgetFaces],
  template: `
    <vtx-widget-faces>
      <ng-template [vtxFront]="today" let-answer>
        <vtx-date-sheet [date]="answer.dateDetails" [widgetId]="widgetInput().id" />
      </ng-template>
    </vtx-widget-faces>
  `,
  styles: 'vtx-date-sheet { inline-size: 50%; margin-inline: auto }',
})
export class TodayWidgetComponent extends BaseWidgetComponent {
  private readonly widgets = inject(WidgetsService);
  protected readonly today = new WidgetState(this, {
    load: () => this.widgets.loadTodayWidget(this.widgetInput()),
  });
}
