import { Directive, input } from '@angular/core';
import { UnavailableDirective } from '../actions';

/** A button that leads to another page of a list; its name stands in the tooltip. */
@Directive({
  selector: 'button[vtxPageStep]',
  hostDirectives: [{ directive: UnavailableDirective, inputs: ['vtxUnavailable: disabled'] }],
  host: { type: 'button', class: 'btn btn-default', '[title]': 'vtxPageStep()' },
})
export class PageStepDirective {
  readonly vtxPageStep = input.required<string>();
}
