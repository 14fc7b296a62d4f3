import { inject, Injectable } from '@angular/core';
import { catchError, defer, map, Observable, of } from 'rxjs';
import type { CustomWidget, CustomWidgets } from '../../src/bridge/records';
import { DesktopBridgeService } from '../shared/bridge/desktop-bridge.service';
import type { WriteResult } from '../shared/requests';

/** The status widgets in the profile. All changes start from what is stored: a page that hasn't signed in yet knows none. */
@Injectable({ providedIn: 'root' })
export class WidgetRecordsService {
  private readonly bridge = inject(DesktopBridgeService);

  find(key: string): Observable<CustomWidget> {
    return defer(() => this.stored()).pipe(
      map(({ [key]: widget }) => {
        if (!widget) throw new Error(`There is no widget ${key}`);
        return widget;
      }),
    );
  }

  save(widget: CustomWidget): Observable<WriteResult<CustomWidget>> {
    return defer(async () => this.bridge.setCustomWidgets({ ...(await this.stored()), [widget.unique]: widget })).pipe(
      catchError(() => of(false)),
      map((isStored) => (isStored ? { success: true, data: widget } : { success: false, data: {} })),
    );
  }

  /** Takes the saved position of its window with it. */
  async delete(key: string): Promise<void> {
    const { [key]: _deleted, ...others } = await this.stored();
    if (await this.bridge.setCustomWidgets(others)) await this.bridge.deleteWidgetFile(key);
  }

  private async stored(): Promise<CustomWidgets> {
    return (await this.bridge.getSettings()).customWidgets ?? {};
  }
}
