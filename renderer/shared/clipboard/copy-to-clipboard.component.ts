import { Component, computed, inject, input } from '@angular/core';
import { TooltipDirective } from '../overlays';
import { marker } from '../translation/marker';
import { Translator } from '../translation/translator.service';
import { ClipboardCopy } from './clipboard-copy';

/** Whatever stands inside copies `data` when it is clicked; with the class "icon-only" it is a copy icon. */
@Component({
  selector: 'vtx-copy-to-clipboard',
  imports: [TooltipDirective],
  template: `
    <button type="button" tooltipStays tooltipPlacement="top" [vtxTooltip]="text()" (click)="clipboard.copy(data())">
      <ng-content />
      <span class="visually-hidden">{{ text() }}</span>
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
  private readonly translator = inject(Translator);
  protected readonly text = computed(() =>
    this.translator.translate(this.clipboard.copied() ? marker('Copied') : marker('Copy')),
  );
}
