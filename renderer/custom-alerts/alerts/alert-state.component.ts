import { Component, computed, inject, input } from '@angular/core';
import { Translator } from '../../shared/translation/translator.service';
import type { CustomAlertsState } from './custom-alerts.records';
import { alertLook } from './custom-alerts.rules';

/** The sign of a custom alert's state. */
@Component({
  selector: 'vtx-alert-state',
  template: `<i
    [className]="look().icon + ' ' + look().className"
    role="img"
    [attr.aria-label]="name()"
    [title]="name()"
  ></i>`,
})
export class AlertStateComponent {
  readonly state = input.required<CustomAlertsState>();
  private readonly translator = inject(Translator);
  protected readonly look = computed(() => alertLook(this.state()));
  protected readonly name = computed(() => this.translator.translate(this.look().label));
}
