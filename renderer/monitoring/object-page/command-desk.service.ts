import { inject, Injectable, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { AcknowledgementItem, afterCore, CancelItem, CommandSender, DowntimeDetails, PreparedCommands } from '..';
import { ModalService } from '../../shared/overlays';
import { hostKind, ObjectKind } from '../states';
import type { Command } from './object-actions';
import type { Care, ObjectView } from './object-view';

/**
 * Carries out what the user chooses on an object's page, wherever its button stands: hands the open modal its records
 * (`vtx-object-modals`) or sends a command at once. The page provides it and follows `reload$`.
 */
@Injectable()
export class CommandDesk {
  /** What the open modal acts on. */
  readonly commands = new PreparedCommands();
  readonly selectedDowntimes = signal<readonly CancelItem[]>([]);
  readonly selectedAcknowledgements = signal<readonly AcknowledgementItem[]>([]);
  private readonly reloads = new Subject<void>();
  /** The object may have changed. */
  readonly reload$ = this.reloads.asObservable();
  private readonly reloadAfterCore = afterCore(() => this.reloads.next());
  private readonly modals = inject(ModalService);
  private readonly sender = inject(CommandSender);

  run(command: Command, view: ObjectView): void {
    const items = [command.record(view)];
    if ('modal' in command) {
      this.commands.open(command.modal, items);
    } else {
      this.sender.send(items, command.direct).subscribe();
    }
    if (command.reloads) this.reloadAfterCore();
  }

  cancelDowntime(kind: ObjectKind, { internalDowntimeId }: DowntimeDetails): void {
    if (internalDowntimeId === undefined) return;
    this.selectedDowntimes.set([{ id: internalDowntimeId }]);
    this.modals.open(kind === hostKind ? 'cancelHostAllModal' : 'cancelServiceAllModal');
  }

  deleteAcknowledgement({ displayName, hostId, serviceId }: Care): void {
    this.selectedAcknowledgements.set([{ displayName, hostId, serviceId }]);
    this.modals.open('deleteAcknowledgements');
  }

  onMassActionComplete(success: boolean): void {
    if (success) this.reloads.next();
  }
}
