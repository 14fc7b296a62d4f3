import { Component, input, model } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

export interface RadioOption {
  key: unknown;
  /** English. */
  label: string;
  /** Classes of a sign before it, and how far that is turned. */
  icon?: string;
  turn?: number;
  /** Of its element, before the widget's id; the key where it isn't given. */
  id?: string;
}

/** One of a few settings, all in sight. */
@Component({
  selector: 'vtx-radio-choice',
  imports: [TranslocoPipe],
  template: `
    <fieldset>
      <legend>{{ legend() | transloco }}</legend>
      @for (option of options(); track option.key) {
        <label>
          <input
            type="radio"
            class="form-check-input m-0"
            [name]="group() + widgetId()"
            [id]="(option.id ?? option.key) + widgetId()"
            [checked]="value() === option.key"
            (change)="value.set(option.key)"
          />
          @if (option.icon) {
            <i [className]="option.icon" aria-hidden="true" [style.rotate.deg]="option.turn ?? 0"></i>
          }
          {{ option.label | transloco }}
        </label>
      }
    </fieldset>
  `,
  styles: `
    fieldset {
      display: flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-1) var(--vtx-space-4);
    }

    legend {
      font-size: var(--vtx-text-md);
      font-weight: 600;
      margin: 0;
    }

    label {
      align-items: center;
      cursor: pointer;
      display: inline-flex;
      gap: var(--vtx-space-2);
    }
  `,
})
export class RadioChoiceComponent {
  readonly legend = input.required<string>();
  readonly options = input.required<readonly RadioOption[]>();
  /** Its name, before the widget's id. */
  readonly group = input.required<string>();
  readonly widgetId = input.required<string>();
  readonly value = model.required<unknown>();
}
