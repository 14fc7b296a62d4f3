import { TranslocoPipe } from '@jsverse/transloco';
import {
  NgLabelTemplateDirective,
  NgOptgroupTemplateDirective,
  NgOptionTemplateDirective,
  NgSelectComponent,
} from '@ng-select/ng-select';
import { HighlightSearchPipe } from '../../pipes';
import { KitMarksDirective } from './kit-marks.directive';
import { KitValueDirective } from './kit-value.directive';

/** What the template of the four selects uses. */
export const selectParts = [
  HighlightSearchPipe,
  KitMarksDirective,
  KitValueDirective,
  NgLabelTemplateDirective,
  NgOptgroupTemplateDirective,
  NgOptionTemplateDirective,
  NgSelectComponent,
  TranslocoPipe,
];
