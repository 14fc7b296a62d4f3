import { Component, inject, input, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import type { CustomWidget, CustomWidgets } from '../../../src/bridge/records';
import { DesktopApiToken } from '../../shared/desktop/desktop-api';
import { DesktopBridgeService } from '../../shared/desktop/desktop-bridge.service';
import { Error404Component } from '../../shared/pages/error-404.component';
import { RunningWidgetsService } from '../running-widgets.service';
import { SaveWidgetService } from '../save-widget.service';
import { WidgetFormComponent } from '../widget-form/widget-form.component';

@Component({
  selector: 'vtx-widgets-edit',
  imports: [Error404Component, TranslocoPipe, WidgetFormComponent],
  template: `
    @if (widget(); as record) {
      <vtx-widget-form
        [heading]="'Edit widget' | transloco"
        [pollInterval]="pollInterval()"
        [widget]="record"
        (widgetChange)="widget.set($event)"
        (saved)="save(record)"
      />
    } @else {
      <vtx-error404 />
    }
  `,
})
export class WidgetsEditComponent {
  readonly id = input.required<string>();
  private readonly desktopApi = inject(DesktopApiToken);
  private readonly bridge = inject(DesktopBridgeService);
  private readonly saving = inject(SaveWidgetService);
  private readonly runningWidgets = inject(RunningWidgetsService);
  private readonly widgets = toSignal(this.bridge.customWidgets$, { requireSync: true });
  protected readonly pollInterval = toSignal(this.bridge.getSettingsVal('timerInterval'));

  /** A copy: the lists must not see what isn't saved, and a new sign-in must not take away what was typed. */
  protected readonly widget = linkedSignal<CustomWidgets, CustomWidget | undefined>({
    source: this.widgets,
    computation: (widgets, previous) => previous?.value ?? widgets[this.id()],
  });

  protected async save(widget: CustomWidget): Promise<void> {
    if (!(await this.saving.save(widget))) return;
    const running = await this.runningWidgets.refresh();
    if (running.includes(widget.unique)) await this.desktopApi.restartCustomWidget(widget.unique);
  }
}
