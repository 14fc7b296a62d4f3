import { Component, inject } from '@angular/core';
import { AssetPath } from '../translation/translation';

/** Nothing but the product's sign: for whoever is sent here without a right to see more. */
@Component({
  selector: 'vtx-auth-error',
  template: `<img [src]="assets + '/images/logos/logo_small.png'" alt="" />`,
  styles: `
    :host {
      display: grid;
      min-block-size: 100%;
      place-items: center;
    }

    img {
      inline-size: min(16rem, 50%);
    }
  `,
})
export class AuthErrorComponent {
  protected readonly assets = inject(AssetPath);
}
