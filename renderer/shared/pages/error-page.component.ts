import { booleanAttribute, Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { BackButtonDirective } from '../history';
import { AssetPath } from '../translation/translation';

/** What the error pages have in common: a number, what happened, and a picture. */
@Component({
  selector: 'vtx-error-page',
  imports: [BackButtonDirective, TranslocoPipe],
  template: `
    <div class="row-of-texts">
      <span class="number">{{ number() }}</span>
      <div>
        <h1>{{ heading() }}</h1>
        <p><ng-content /></p>
      </div>
    </div>
    @if (!isPart()) {
      <button type="button" class="btn btn-default" vtxBackButton fallbackUrl="/dashboards/index">
        <i class="fa-solid fa-arrow-left" aria-hidden="true"></i> {{ 'Back' | transloco }}
      </button>
    }
    <img [src]="assets + '/images/errors/error_' + number() + '_kitty_512.png'" alt="" />
  `,
  styleUrl: './error-page.component.scss',
})
export class ErrorPageComponent {
  readonly number = input.required<403 | 404>();
  readonly heading = input.required<string>();
  /** Inside a page that has a way back of its own. */
  readonly isPart = input(false, { transform: booleanAttribute });
  protected readonly assets = inject(AssetPath);
}
