import { Component, input, linkedSignal } from '@angular/core';
import { bbCodeToMarkup, TrustAsHtmlPipe } from '../../shared/markup';
import type { Maptext } from '../maps.records';

@Component({
  selector: 'vtx-map-text',
  imports: [TrustAsHtmlPipe],
  template: `<span [style.font-size.px]="item().font_size || null" [innerHTML]="markup() | trustAsHtml"></span>`,
  styles: `
    :host {
      display: block;
      inline-size: max-content;
      line-height: 1.3;
    }
  `,
})
export class MapTextComponent {
  readonly item = input.required<Maptext>();
  /** A record without a text leaves the one that stands there. */
  protected readonly markup = linkedSignal<string | null | undefined, string>({
    source: () => this.item().text,
    computation: (text, before) => (typeof text === 'string' ? bbCodeToMarkup(text) : (before?.value ?? '')),
  });
}
