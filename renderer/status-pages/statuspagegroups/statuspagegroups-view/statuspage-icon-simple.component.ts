import { Component, computed, inject, input, Pipe, PipeTransform } from '@angular/core';
import { Translator } from '../../../shared/translation/translator.service';
import { CumulatedStatuspagegroupStatus } from '../statuspagegroups.records';
import { lookOfGroupState } from '../statuspagegroup-states';

/** A state as a dot; its name is the tooltip. */
@Component({
  selector: 'vtx-statuspage-icon-simple',
  template: '',
  styles: `
    :host {
      block-size: 15px;
      border-radius: 50%;
      display: inline-block;
      flex: none;
      inline-size: 15px;
      vertical-align: -0.2em;
    }

    // As in lists: who can't tell red from green sees by the size where something is wrong
    :host(.bg-ok) {
      background: radial-gradient(circle, var(--vtx-state-ok) 4px, transparent 4.5px) transparent !important;
    }
  `,
  host: { role: 'img', '[class]': "'bg-' + look().colour", '[title]': 'title()', '[attr.aria-label]': 'title()' },
})
export class StatuspageIconSimpleComponent {
  readonly cumulatedState = input<number | string>(CumulatedStatuspagegroupStatus.NOT_IN_MONITORING);
  private readonly translator = inject(Translator);
  protected readonly look = computed(() => lookOfGroupState(this.cumulatedState()));
  protected readonly title = computed(() => this.translator.translate(this.look().text));
}

/** Not pure: the same state has another name once the user has chosen another language. */
@Pipe({ name: 'statuspageStatus', pure: false })
export class StatuspageStatusPipe implements PipeTransform {
  private readonly translator = inject(Translator);

  transform(state: number | string | null | undefined): string {
    return this.translator.translate(lookOfGroupState(state).text);
  }
}
