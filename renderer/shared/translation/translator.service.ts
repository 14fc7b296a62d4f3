import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoService } from '@jsverse/transloco';
import { scan } from 'rxjs';

/** Translates inside computed values, which then follow the language. Templates use the `transloco` pipe. */
@Injectable({ providedIn: 'root' })
export class Translator {
  private readonly transloco = inject(TranslocoService);
  private readonly changes = toSignal(this.transloco.events$.pipe(scan((count) => count + 1, 0)), { initialValue: 0 });

  translate(text: string, placeholders?: Record<string, unknown>): string {
    this.changes();
    return this.transloco.translate<string>(text, placeholders);
  }
}
