import { Injectable } from '@angular/core';
import { Subject } from 'rxjs';

export interface NavbarGroupState {
  open: boolean;
  id: string;
}

/** What the groups of one sidebar tell each other, so that at most one is open. */
@Injectable()
export class NavbarGroupService {
  private readonly states = new Subject<NavbarGroupState>();
  readonly sidebarNavGroupState$ = this.states.asObservable();

  toggle(state: NavbarGroupState): void {
    this.states.next(state);
  }
}
