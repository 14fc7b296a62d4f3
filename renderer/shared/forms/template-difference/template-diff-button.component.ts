import { Component, inject } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PopoverDirective } from '../../overlays';
import { TemplateDifferenceDirective } from './template-difference.directive';

/** The same marker as a small button, for check boxes and other controls that are no input group. */
@Component({
  selector: 'vtx-template-diff-btn',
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
export class TemplateDiffButtonComponent {
  protected readonly difference = inject(TemplateDifferenceDirective);
  protected readonly look = 'small';
}
