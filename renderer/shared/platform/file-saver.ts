import { DOCUMENT, inject, Injectable } from '@angular/core';

/** Hands a file that a page has loaded or made to the desktop, which asks where to put it. */
@Injectable({ providedIn: 'root' })
export class FileSaver {
  private readonly document = inject(DOCUMENT);

  save(content: Blob, name: string): void {
    const link = this.document.createElement('a');
    link.href = URL.createObjectURL(content);
    link.download = name;
    link.click();
    // The download has begun by then; before that the address has to stay
    setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  }
}
