import { DOCUMENT, inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';

export interface SidebarEvent {
  visible: boolean | 'toggle';
}

/** Lets the header's menu button and full-screen views show and hide the sidebar. */
@Injectable({ providedIn: 'root' })
export class SidebarService {
  private readonly document = inject(DOCUMENT);
  private readonly events = new Subject<SidebarEvent>();
  readonly sidebarState$ = this.events.asObservable();

  toggleShowOrHideSidebar(): void {
    this.events.next({ visible: 'toggle' });
  }

  isSidebarVisible(): boolean {
    return this.document.getElementById('sidebar1')?.classList.contains('show') ?? false;
  }
}
