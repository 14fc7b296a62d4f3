import { TranslocoPipe } from '@jsverse/transloco';
import {
  NgLabelTemplateDirective,
  NgOptgroupTemplateDirective,
  NgOptionTemplateDirective,
  NgSelectComponent,
} from '@ng-select/ng-select';
import { HighlightSearchPipe } from '../../pipes';
import { KitValueDirective } from './kit-value.directive';

/** What the template of the four selects uses. */
export const selectParts = [
  HighlightSearchPipe,
  KitValueDirective,
  NgLabelTemplateDirective,
  NgOptgroupTemplateDirective,
  NgOptionTemplateDirective,
  NgSelectComponent,
  TranslocoPipe,
];
