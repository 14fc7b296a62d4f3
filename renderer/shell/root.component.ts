import { Component, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { ContentLinks } from '../shared/markup';
import { ToastsComponent } from '../shared/toasts';
import { AppHeaderComponent } from './header/app-header.component';
import { GlobalLoaderComponent } from './authorisation/global-loader.component';
import { LayoutOptions, LayoutService } from './layout/layout.service';
import { MessageOfTheDayModalComponent } from './message-of-the-day/message-of-the-day-modal.component';
import { watchMessageOfTheDay } from './message-of-the-day/message-of-the-day-watch';
import { AppSidebarComponent } from './sidebar/app-sidebar.component';
import { StartService } from './start/start.service';

@Component({
  selector: 'vtx-root',
  imports: [
    AppHeaderComponent,
    AppSidebarComponent,
    GlobalLoaderComponent,
    MessageOfTheDayModalComponent,
    RouterOutlet,
    ToastsComponent,
  ],
  templateUrl: './root.component.html',
  styleUrl: './root.component.scss',
  host: { '(document:click)': 'links.follow($event)' },
})
export class RootComponent {
  protected readonly links = inject(ContentLinks);
  private readonly layout = toSignal(inject(LayoutService).layout$, { requireSync: true });
  protected readonly messageOfTheDay = watchMessageOfTheDay();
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
