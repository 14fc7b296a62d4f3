import { Component, inject, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { newCustomWidget } from '../../../src/bridge/custom-widget';
import { SaveWidgetService } from '../save-widget.service';
import { WidgetFormComponent } from '../widget-form/widget-form.component';

@Component({
  selector: 'vtx-widgets-add',
  imports: [TranslocoPipe, WidgetFormComponent],
  template: `<vtx-widget-form [heading]="'New widget' | transloco" [(widget)]="widget" (saved)="save()" />`,
})
export class WidgetsAddComponent {
  private readonly saving = inject(SaveWidgetService);
  protected readonly widget = signal(newCustomWidget(crypto.randomUUID()));

  protected save(): void {
    void this.saving.save(this.widget());
  }
}
