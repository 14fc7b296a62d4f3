import { afterNextRender, Component, inject, Injector, input, output } from '@angular/core';

let lastId = 0;

/** An option that takes effect at once, with the line that says what it does. Texts come translated. */
@Component({
  selector: 'vtx-switch',
  template: `
    <div class="form-check form-switch">
      <input
        #box
        type="checkbox"
        role="switch"
        class="form-check-input"
        [id]="id"
        [attr.aria-describedby]="id + '-description'"
        [checked]="on()"
        (change)="turn(box)"
      />
      <label class="form-check-label" [for]="id" [class.fw-bold]="emphasised() && on()">{{ label() }}</label>
      <div class="form-text" [id]="id + '-description'">{{ description() }}</div>
    </div>
  `,
  styles: `
    :host {
      display: block;
    }

    .form-check {
      margin: 0;
    }

    .form-text {
      margin: 0;
    }
  `,
})
export class SwitchComponent {
  readonly label = input.required<string>();
  readonly description = input.required<string>();
  readonly on = input.required<boolean>();
  /** Options with a strong effect stand out while they are on. */
  readonly emphasised = input(false);
  readonly turned = output<boolean>();
  protected readonly id = `switch-${++lastId}`;
  private readonly injector = inject(Injector);

  /** Whoever holds the value may have refused the change by then: the box follows the value, not the click. */
  protected turn(box: HTMLInputElement): void {
    this.turned.emit(box.checked);
    afterNextRender(() => (box.checked = this.on()), { injector: this.injector });
  }
}
