import { inject, signal } from '@angular/core';
import { ModalService } from '../../shared/overlays';
import type { AcknowledgementItem } from '../acknowledgements/acknowledgements.records';
import type { CancelItem } from '../downtimes/downtimes.records';
import type { ObjectKind } from '../states';
import type { ExternalCommand } from './external-command';

/**
 * What the open command modal of a screen acts on: `commands.open('hostAcknowledgeModal', rows.map((row) =>
 * acknowledgeHost(row, author)))`. The screen places `<vtx-command-modals [commands]="commands" />` once, which has them all.
 */
export class PreparedCommands {
  private readonly modals = inject(ModalService);
  private readonly prepared = signal<readonly ExternalCommand[]>([]);
  readonly items = this.prepared.asReadonly();
  private readonly preparedDowntimes = signal<readonly CancelItem[]>([]);
  readonly downtimes = this.preparedDowntimes.asReadonly();
  private readonly preparedAcknowledgements = signal<readonly AcknowledgementItem[]>([]);
  readonly acknowledgements = this.preparedAcknowledgements.asReadonly();

  open(modalId: string, commands: readonly ExternalCommand[]): void {
    this.prepared.set(commands);
    this.modals.open(modalId);
  }

  cancelDowntimes({ name }: ObjectKind, downtimes: readonly CancelItem[]): void {
    this.preparedDowntimes.set(downtimes);
    this.modals.open(name === 'host' ? 'cancelHostAllModal' : 'cancelServiceAllModal');
  }

  deleteAcknowledgements(acknowledgements: readonly AcknowledgementItem[]): void {
    this.preparedAcknowledgements.set(acknowledgements);
    this.modals.open('deleteAcknowledgements');
  }
}
