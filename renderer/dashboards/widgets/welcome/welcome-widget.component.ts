import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { forkJoin } from 'rxjs';
import { frameAddress } from '../../../shared/frames/frame-address';
import { LocalNumberPipe } from '../../../shared/pipes';
import { AuthService } from '../../../shared/session/auth.service';
import { initialsOf } from '../../../shared/session/initials';
import { SystemnameService } from '../../../shared/session/systemname.service';
import { BaseWidgetComponent, widgetFaces, WidgetsService, WidgetState } from '../../base-widget';

/** Greets the user with what the system watches. */
@Component({
  selector: 'vtx-welcome-widget',
  imports: [LocalNumberPipe, TranslocoPipe, widgetFaces],
  templateUrl: './welcome-widget.component.html',
  styleUrl: './welcome-widget.component.scss',
})
export class WelcomeWidgetComponent extends BaseWidgetComponent {
  private readonly widgets = inject(WidgetsService);
  private readonly auth = inject(AuthService);
  protected readonly systemName = toSignal(inject(SystemnameService).systemName$);
  protected readonly greeting = new WidgetState(this, {
    load: () => forkJoin({ count: this.widgets.loadStatusCount(), welcome: this.widgets.loadWelcomeWidget() }),
  });

  protected readonly initialsOf = initialsOf;
  protected readonly picture = (address?: string | null): string => frameAddress(address, this.auth.serverURL);
}
