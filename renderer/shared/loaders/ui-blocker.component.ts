import { booleanAttribute, Component, input } from '@angular/core';

/** Keeps its content in sight but out of reach, for the pointer and the keyboard. */
@Component({
  selector: 'vtx-ui-blocker',
  template: `
    <div [attr.inert]="blocked() ? '' : null"><ng-content /></div>
    @if (blocked()) {
      <div class="layer"></div>
    }
  `,
  styles: `
    :host {
      display: block;
      position: relative;
    }

    .layer {
      background: rgb(255 255 255 / 40%);
      inset: 0;
      position: absolute;
      z-index: 1000;
    }

    :host-context(.dark-theme) .layer {
      background: rgb(0 0 0 / 30%);
    }
  `,
})
export class UiBlockerComponent {
  readonly blocked = input(false, { transform: booleanAttribute });
}
