import { CdkMenu, CdkMenuItem, CdkMenuItemRadio, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, computed, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router, RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { filter, switchMap } from 'rxjs';
import { DesktopBridgeService } from '../../shared/bridge/desktop-bridge.service';
import { marker } from '../../shared/translation/marker';
import { AuthService } from '../../shared/session/auth.service';
import { ColorMode, ColorModeService } from '../../shared/session/color-mode.service';
import { MessageOfTheDayButtonComponent } from '../message-of-the-day/message-of-the-day-button.component';
import type { CurrentMessageOfTheDay } from '../message-of-the-day/message-of-the-day.service';
import { ChangeLanguageComponent } from '../profile/change-language.component';
import { HeaderAvatarComponent } from '../profile/header-avatar.component';
import { PushNotificationsComponent } from '../push/push-notifications.component';
import { WebsocketConnectionErrorComponent } from '../push/websocket-connection-error.component';
import { TopSearchComponent } from '../search/top-search.component';
import { SidebarService } from '../sidebar/sidebar.service';
import { SystemHealthComponent } from '../system-health/system-health.component';
import { HeaderStatsComponent } from './header-stats.component';

const modes: readonly { mode: ColorMode; label: string; icon: string }[] = [
  { mode: 'light', label: marker('Light'), icon: 'fa-solid fa-sun' },
  { mode: 'dark', label: marker('Dark'), icon: 'fa-solid fa-moon' },
  { mode: 'auto', label: marker('Auto'), icon: 'fa-solid fa-circle-half-stroke' },
];

/** The profile's number for a colour mode: anything but 0 and 1 follows the desktop. */
export function colorModeOf(manualDarkMode: unknown): ColorMode {
  if (manualDarkMode === 0) return 'light';
  return manualDarkMode === 1 ? 'dark' : 'auto';
}

@Component({
  selector: 'vtx-app-header',
  imports: [
    CdkMenu,
    CdkMenuItem,
    CdkMenuItemRadio,
    CdkMenuTrigger,
    ChangeLanguageComponent,
    HeaderAvatarComponent,
    HeaderStatsComponent,
    MessageOfTheDayButtonComponent,
    PushNotificationsComponent,
    RouterLink,
    SystemHealthComponent,
    TopSearchComponent,
    TranslocoPipe,
    WebsocketConnectionErrorComponent,
  ],
  templateUrl: './app-header.component.html',
  styleUrl: './app-header.component.scss',
})
export class AppHeaderComponent {
  readonly sidebarId = input('sidebar1');
  readonly messageOfTheDay = input<CurrentMessageOfTheDay>({});
  private readonly sidebar = inject(SidebarService);
  private readonly router = inject(Router);
  private readonly colors = inject(ColorModeService);
  protected readonly colorMode = this.colors.colorMode;
  protected readonly modeIcon = computed(() => modes.find(({ mode }) => mode === this.colorMode())?.icon ?? '');
  protected readonly modes = modes;

  constructor() {
    const bridge = inject(DesktopBridgeService);
    inject(AuthService)
      .authenticated$.pipe(
        filter((authenticated) => authenticated),
        switchMap(() => bridge.getSettingsVal('manualDarkMode')),
        takeUntilDestroyed(),
      )
      .subscribe((value) => this.setColorMode(colorModeOf(value)));
  }

  protected toggleShowOrHideSidebar(): void {
    this.sidebar.toggleShowOrHideSidebar();
  }

  /** For the running page; the profile keeps its own. */
  protected setColorMode(mode: ColorMode): void {
    this.colors.setColorMode(mode);
  }

  /** Opens the sign-in screen and changes nothing else. */
  protected logout(): void {
    void this.router.navigateByUrl('/users/login');
  }
}
