import { inject, Injectable } from '@angular/core';
import { TranslocoService } from '@jsverse/transloco';
import { FileSaver } from '../platform';
import { QueryParameters, ServerRequests, toldInPlace } from '../requests';
import { NotyService } from '../toasts';
import { marker } from '../translation/marker';

/** A name that a server gave, without the folders that it may hold. */
export const baseName = (name: string): string => name.split(/[\\/]/).at(-1)!.replace(/^\.+/, '') || 'download';

/**
 * Files from the server: exports, reports, attachments. The key travels in the request's header, hence no plain link; a
 * file that doesn't come is told.
 */
@Injectable({ providedIn: 'root' })
export class Downloads {
  private readonly requests = inject(ServerRequests);
  private readonly files = inject(FileSaver);
  private readonly noty = inject(NotyService);
  private readonly transloco = inject(TranslocoService);

  save(path: string | null, query: QueryParameters, name: string, ended?: () => void): void {
    toldInPlace(this.requests.blob(path, query))
      .subscribe({
        next: (content) => this.files.save(content, baseName(name)),
        error: () => this.noty.genericError(this.transloco.translate(marker('The file could not be loaded.'))),
      })
      .add(ended);
  }
}
