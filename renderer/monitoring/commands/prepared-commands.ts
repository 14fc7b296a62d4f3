import { inject, signal } from '@angular/core';
import { ModalService } from '../../shared/overlays';
import type { ExternalCommand } from './external-command';

/**
 * The commands of a screen that an open modal completes. A screen binds `items()` to all of its command modals and opens
 * one of them: `commands.open('hostAcknowledgeModal', rows.map((row) => acknowledgeHost(row, author)))`.
 */
export class PreparedCommands {
  private readonly modals = inject(ModalService);
  private readonly prepared = signal<readonly ExternalCommand[]>([]);
  readonly items = this.prepared.asReadonly();

  open(modalId: string, commands: readonly ExternalCommand[]): void {
    this.prepared.set(commands);
    this.modals.open(modalId);
  }
}
