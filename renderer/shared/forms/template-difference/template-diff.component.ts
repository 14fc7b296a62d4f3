import { Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PopoverDirective } from '../../overlays';
import { TemplateDifferenceDirective } from './template-difference.directive';

/** Closes an input group: green while the field has its template's value, red once it overrides it. */
@Component({
  selector: 'vtx-template-diff',
  imports: [PopoverDirective, TranslocoPipe],
  hostDirectives: [
    {
      directive: TemplateDifferenceDirective,
      inputs: ['value', 'templateValue'],
      outputs: ['valueChange', 'valueResetted'],
    },
  ],
  templateUrl: './template-diff.component.html',
  styleUrl: './template-diff.component.scss',
})
export class TemplateDiffComponent {
  protected readonly difference = inject(TemplateDifferenceDirective);
  protected readonly look = 'end';
}
