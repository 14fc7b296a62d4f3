import { computed, inject, signal, Signal } from '@angular/core';
import { NewestRequest, quietly } from '../../shared/requests';
import { HostsService } from '../hosts.service';

/** Warns of a second host with the same name. It is allowed, but seldom meant. */
export class DuplicateHostname {
  private readonly taken = signal('');
  private readonly hosts = inject(HostsService);
  private readonly request = new NewestRequest();
  readonly isHostnameInUse = computed(() => this.taken() !== '' && this.taken() === this.name());
  /** A stored host may keep its name. */
  ownName = '';

  constructor(private readonly name: Signal<string>) {}

  checkForDuplicateHostname(): void {
    const name = this.name();
    this.request.cancel();
    this.taken.set('');
    if (name === '' || name === this.ownName) return;
    this.request.load(this.hosts.checkForDuplicateHostname(name), {
      next: (isTaken) => this.taken.set(isTaken ? name : ''),
      error: quietly,
    });
  }
}
