import { inject, Injectable } from '@angular/core';

export interface RegisteredModal {
  open(): void;
  close(): void;
}

/**
 * Opens modals by their id. Ids repeat on one page (each list has its "deleteAllModal"), so each screen has a scope of
 * its own: an id is looked up in the nearest scope first, then outwards. A component that can stand on a page several
 * times provides this service itself.
 */
@Injectable({ providedIn: 'root' })
export class ModalService {
  private readonly outer = inject(ModalService, { optional: true, skipSelf: true });
  private readonly modals = new Map<string, RegisteredModal>();

  open(id: string): void {
    this.find(id)?.open();
  }

  close(id: string): void {
    this.find(id)?.close();
  }

  register(id: string, modal: RegisteredModal): () => void {
    this.modals.set(id, modal);
    return () => {
      if (this.modals.get(id) === modal) this.modals.delete(id);
    };
  }

  private find(id: string): RegisteredModal | undefined {
    const modal = this.modals.get(id) ?? this.outer?.find(id);
    if (!modal && !this.outer) console.error(`There is no modal "${id}" on this page`);
    return modal;
  }
}
