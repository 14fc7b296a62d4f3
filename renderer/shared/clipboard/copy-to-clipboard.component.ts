import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ClipboardCopy } from './clipboard-copy';

/** Whatever stands inside copies `data` when it is clicked; with the class "icon-only" it is a copy icon. */
@Component({
  selector: 'vtx-copy-to-clipboard',
  imports: [TranslocoPipe],
  template: `
    <button
      type="button"
      [title]="(clipboard.copied() ? 'Copied' : 'Copy') | transloco"
      (click)="clipboard.copy(data())"
    >
      <ng-content />
      <i
        class="fa-regular"
        [class.fa-copy]="!clipboard.copied()"
        [class.fa-circle-check]="clipboard.copied()"
        aria-hidden="true"
      ></i>
    </button>
  `,
  styleUrl: './copy.scss',
})
export class CopyToClipboardComponent {
  readonly data = input('');
  protected readonly clipboard = new ClipboardCopy();
}
