import { Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { TooltipDirective } from '../overlays';
import { injectFullScreen } from './full-screen.service';

/** Stands among a page's actions and shows the page alone on the whole screen. */
@Component({
  selector: 'vtx-full-screen-button',
  imports: [TooltipDirective, TranslocoPipe],
  template: `
    @let text = (fullScreen.isOn() ? 'Leave fullscreen' : 'Fullscreen mode') | transloco;
    <button
      type="button"
      class="btn btn-ghost"
      [vtxTooltip]="text"
      [attr.aria-label]="text"
      (click)="fullScreen.toggle()"
    >
      <i
        class="fa-solid"
        [class.fa-compress]="fullScreen.isOn()"
        [class.fa-expand]="!fullScreen.isOn()"
        aria-hidden="true"
      ></i>
    </button>
  `,
})
export class FullScreenButtonComponent {
  protected readonly fullScreen = injectFullScreen();
}
