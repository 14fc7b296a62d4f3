import { Component, input } from '@angular/core';

/** How far an `ItemRun` has come. */
@Component({
  selector: 'vtx-run-progress',
  template: `
    <h3>{{ heading() }}</h3>
    <div class="progress" role="progressbar" aria-valuemin="0" aria-valuemax="100" [attr.aria-valuenow]="percentage()">
      <div
        class="progress-bar progress-bar-striped progress-bar-animated"
        [class.bg-danger]="danger()"
        [style.width.%]="percentage()"
      ></div>
    </div>
  `,
  styles: `
    h3 {
      font-size: var(--vtx-text-md);
      margin: var(--vtx-space-4) 0 var(--vtx-space-1);
    }
  `,
})
export class RunProgressComponent {
  readonly heading = input.required<string>();
  readonly percentage = input.required<number>();
  readonly danger = input(false);
}
