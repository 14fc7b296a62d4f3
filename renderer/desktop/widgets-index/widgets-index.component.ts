import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { DesktopApiToken } from '../../shared/bridge/desktop-api';
import { DesktopBridgeService, notStored } from '../../shared/bridge/desktop-bridge.service';
import { NoRecordsComponent } from '../../shared/lists';
import { ModalComponent, ModalService } from '../../shared/overlays';
import { PageComponent } from '../../shared/pages/page.component';
import { NotyService } from '../../shared/toasts';
import { RunningWidgetsService } from '../running-widgets.service';
import { WidgetRecordsService } from '../widget-records.service';

/** The status widgets of this profile, with their windows' switches. */
@Component({
  selector: 'vtx-widgets-index',
  imports: [ModalComponent, NoRecordsComponent, PageComponent, RouterLink, TranslocoPipe],
  templateUrl: './widgets-index.component.html',
  styleUrl: './widgets-index.component.scss',
})
export class WidgetsIndexComponent {
  private readonly desktopApi = inject(DesktopApiToken);
  private readonly modals = inject(ModalService);
  private readonly noty = inject(NotyService);
  private readonly records = inject(WidgetRecordsService);
  private readonly runningWidgets = inject(RunningWidgetsService);
  private readonly bridge = inject(DesktopBridgeService);
  private readonly widgets = toSignal(this.bridge.customWidgets$, { requireSync: true });
  protected readonly notStored = notStored;
  private readonly chosen = signal('');

  protected readonly rows = computed(() =>
    Object.values(this.widgets()).map((widget) => ({
      ...widget,
      running: this.runningWidgets.keys().includes(widget.unique),
      isStored: !this.bridge.unstoredWidgets().includes(widget.unique),
    })),
  );
  /** With only some running there is no button for all: it wouldn't be clear what it does to the others. */
  protected readonly allRunning = computed(() => this.rows().every(({ running }) => running));
  protected readonly noneRunning = computed(() => this.rows().every(({ running }) => !running));

  constructor() {
    void this.runningWidgets.refresh();
  }

  protected start(key: string): void {
    this.runningWidgets.start(key);
  }

  protected stop(key: string): void {
    this.runningWidgets.stop(key);
  }

  protected startAll(): void {
    for (const { unique } of this.rows()) this.start(unique);
  }

  protected stopAll(): void {
    for (const key of this.runningWidgets.keys()) this.stop(key);
  }

  protected openDevTools(key: string): void {
    void this.desktopApi.applyDevWidget(key);
  }

  protected askToDelete(key: string): void {
    this.chosen.set(key);
    this.modals.open('deleteWidgetModal');
  }

  protected async delete(): Promise<void> {
    this.modals.close('deleteWidgetModal');
    try {
      await this.records.delete(this.chosen());
    } catch {
      this.noty.genericError();
    }
  }
}
