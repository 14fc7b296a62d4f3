import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import type { CustomWidget } from '../../src/bridge/records';
import { DesktopBridgeService } from '../shared/desktop/desktop-bridge.service';
import { NotyService } from '../shared/toasts';

/** The one way in which a status widget gets into the profile. */
@Injectable({ providedIn: 'root' })
export class SaveWidgetService {
  private readonly bridge = inject(DesktopBridgeService);
  private readonly noty = inject(NotyService);
  private readonly router = inject(Router);

  /** Answers whether the widget is stored; the user is back at the list then, and otherwise still at the form. */
  async save(widget: CustomWidget): Promise<boolean> {
    const widgets = await firstValueFrom(this.bridge.customWidgets$);
    const stored = await this.bridge.setCustomWidgets({ ...widgets, [widget.unique]: widget }).catch(() => false);
    if (!stored) {
      this.noty.genericError();
      return false;
    }
    void this.router.navigateByUrl('/widgets/index');
    return true;
  }
}
