import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TrustAsHtmlPipe } from '../../shared/markup';
import { outputMarkup } from './object-view';

/** What a check said beyond its first line; nothing for most of them. */
@Component({
  selector: 'vtx-long-output',
  imports: [TranslocoPipe, TrustAsHtmlPipe],
  template: `
    @if (output(); as output) {
      <h5>{{ 'Long output' | transloco }}</h5>
      <div class="card" [innerHTML]="output | trustAsHtml"></div>
    }
  `,
  styles: `
    :host:empty {
      display: none;
    }

    h5 {
      font-size: var(--vtx-text-md);
      margin-block-end: var(--vtx-space-1);
    }

    .card {
      background: var(--vtx-surface-sunken);
      box-shadow: none;
      display: block;
      font-family: var(--cui-font-monospace);
      font-size: var(--vtx-text-sm);
      // As much as leaves what stands below the page's card in sight
      max-block-size: clamp(7rem, 100vh - 45rem, 30rem);
      overflow: auto;
      overflow-wrap: anywhere;
      padding: var(--vtx-space-1) var(--vtx-space-3);
      white-space: pre-wrap;
    }
  `,
})
export class LongOutputComponent {
  readonly html = input<string>();
  protected readonly output = computed(() => outputMarkup(this.html()));
}
