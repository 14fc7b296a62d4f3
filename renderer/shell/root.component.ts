import { Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { ContentLinks } from '../shared/markup';
import { ToastsComponent } from '../shared/toasts';
import { AppHeaderComponent } from './header/app-header.component';
import { LayoutOptions, LayoutService } from './layout/layout.service';
import { AppSidebarComponent } from './sidebar/app-sidebar.component';
import { StartService } from './start/start.service';

@Component({
  selector: 'vtx-root',
  imports: [RouterOutlet, AppHeaderComponent, AppSidebarComponent, ToastsComponent],
  templateUrl: './root.component.html',
  styleUrl: './root.component.scss',
  host: { '(document:click)': 'links.follow($event)' },
})
export class RootComponent {
  protected readonly links = inject(ContentLinks);
  private readonly layout = toSignal(inject(LayoutService).layout$, { requireSync: true });
  protected readonly scrolled = signal(false);

  constructor() {
    void inject(StartService).start();
  }

  protected get hasFrame(): boolean {
    return this.layout() === LayoutOptions.Default;
  }

  protected onScroll(event: Event): void {
    this.scrolled.set((event.target as HTMLElement).scrollTop > 0);
  }
}
