import { Component, inject, input } from '@angular/core';
import { AssetPath } from '../translation/translation';

/** What the error pages have in common: a number, what happened, and a picture. */
@Component({
  selector: 'vtx-error-page',
  template: `
    <div class="row-of-texts">
      <span class="number">{{ number() }}</span>
      <div>
        <h1>{{ heading() }}</h1>
        <p><ng-content /></p>
      </div>
    </div>
    <img [src]="assets + '/images/errors/error_' + number() + '_kitty_512.png'" alt="" />
  `,
  styleUrl: './error-page.component.scss',
})
export class ErrorPageComponent {
  readonly number = input.required<403 | 404>();
  readonly heading = input.required<string>();
  protected readonly assets = inject(AssetPath);
}
