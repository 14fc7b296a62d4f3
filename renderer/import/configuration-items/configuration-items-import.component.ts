import { HttpErrorResponse } from '@angular/common/http';
import { Component, computed, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe, TranslocoService } from '@jsverse/transloco';
import { UnavailableDirective } from '../../shared/actions';
import { DropAreaComponent } from '../../shared/controls';
import { AlertComponent } from '../../shared/forms';
import { Loaded, LoadedDirective } from '../../shared/loaders';
import { PageComponent } from '../../shared/pages/page.component';
import { PermissionDirective } from '../../shared/permissions/permission.directive';
import { asRecord } from '../../shared/records';
import { isUnanswered, LongRuns } from '../../shared/requests';
import { SystemnameService } from '../../shared/session/systemname.service';
import { NotyService } from '../../shared/toasts';
import { marker } from '../../shared/translation/marker';
import { lostRun, reasonOf } from '../shared';
import { ConfigurationComparisonComponent } from './configuration-comparison.component';
import { ConfigurationitemsTabsComponent } from './configuration-items-tabs.component';
import type { ImportFailure, UploadedConfiguration } from './configuration-items.records';
import { comparisonOf, configurationItemTypes, validationErrorsOf } from './configuration-items.rules';
import { ConfigurationitemsService } from './configuration-items.service';

const importRun = 'import of configuration items';

/** Takes the file of an export, shows what it would break here, and imports it when the user says so. */
@Component({
  selector: 'vtx-configurationitems-import',
  imports: [
    AlertComponent,
    ConfigurationComparisonComponent,
    ConfigurationitemsTabsComponent,
    DropAreaComponent,
    LoadedDirective,
    PageComponent,
    PermissionDirective,
    TranslocoPipe,
    UnavailableDirective,
  ],
  templateUrl: './configuration-items-import.component.html',
  styleUrl: './configuration-items.scss',
})
export class ConfigurationitemsImportComponent {
  private readonly items = inject(ConfigurationitemsService);
  private readonly noty = inject(NotyService);
  private readonly transloco = inject(TranslocoService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly runs = inject(LongRuns);
  private readonly dropArea = viewChild(DropAreaComponent);
  protected readonly systemName = toSignal(inject(SystemnameService).systemName$, { initialValue: '' });
  protected readonly types = configurationItemTypes;
  protected readonly maxUploadLimit = new Loaded({ load: () => this.items.loadMaxUploadLimit() });
  /** The file that the server keeps and would import. */
  protected readonly uploaded = signal<UploadedConfiguration | undefined>(undefined);
  protected readonly relevantChanges = computed(() => comparisonOf(this.uploaded()?.relevantChanges ?? []));
  /** Why the last file was refused. */
  protected readonly errorMessage = signal('');
  /** Started here, or before this page was left. */
  protected readonly importRunning = computed(() => this.runs.isRunning(importRun));
  protected readonly importSuccessful = signal(false);
  /** Why the last import failed, and at which object. */
  protected readonly importError = signal<{ reason: string; at?: ImportFailure } | undefined>(undefined);
  protected readonly validationErrors = computed(() => {
    const at = this.importError()?.at;
    return at ? validationErrorsOf(at) : [];
  });

  constructor() {
    this.maxUploadLimit.load();
  }

  /** Nothing of a former file may stand beside a new one. */
  protected forget(): void {
    this.uploaded.set(undefined);
    this.errorMessage.set('');
    this.importError.set(undefined);
    this.importSuccessful.set(false);
  }

  protected refuse(reason: string): void {
    this.importSuccessful.set(false);
    this.errorMessage.set(reason || marker('Unknown server error'));
  }

  protected start(): void {
    const filename = this.uploaded()?.filename;
    if (!filename || this.importRunning()) return;
    this.importError.set(undefined);
    // It goes on when the page is left, and still tells how it went
    this.runs.track(importRun, this.items.launchImport(filename)).subscribe({
      next: () => {
        if (this.destroyRef.destroyed) {
          this.noty.genericSuccess(this.transloco.translate(marker('Import finished successfully')));
          return;
        }
        this.forget();
        this.dropArea()?.clear();
        this.importSuccessful.set(true);
      },
      error: (failure: unknown) => {
        const error = this.errorOf(failure);
        this.importError.set(error);
        if (this.destroyRef.destroyed) this.noty.genericError(this.sentenceOf(error));
      },
    });
  }

  private sentenceOf({ reason, at }: { reason: string; at?: ImportFailure }): string {
    return at
      ? `${this.transloco.translate(marker('Error while importing '))}${at.Model} ${at.sourceUuid}`
      : this.transloco.translate(reason);
  }

  private errorOf(failure: unknown): { reason: string; at?: ImportFailure } {
    const body =
      failure instanceof HttpErrorResponse ? asRecord(failure.error as { error?: unknown } | null) : undefined;
    const at = asRecord(body?.error as Partial<ImportFailure> | null | undefined);
    if (at?.Model) return { reason: '', at: at as ImportFailure };
    return {
      reason: reasonOf(failure) || (isUnanswered(failure) ? lostRun : marker('The import could not be completed.')),
    };
  }
}
