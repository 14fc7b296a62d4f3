import { Component, inject, input } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { TranslocoPipe } from '@jsverse/transloco';
import { RegexHelperTooltipComponent } from '../../shared/clipboard';
import { ContainersService } from '../../shared/containers';
import { optionSource } from '../../shared/controls';
import {
  FieldComponent,
  FormFieldComponent,
  FormPageComponent,
  FormState,
  TextInputDirective,
} from '../../shared/forms';
import type { Option } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import type { CustomalertRule } from './custom-alert-rules.records';
import { newCustomalertRule } from './custom-alert-rules.rules';
import { CustomAlertRulesService, SavedRule } from './custom-alert-rules.service';

/** For new rules, too. */
@Component({
  selector: 'vtx-customalert-rules-edit',
  imports: [
    FieldComponent,
    FormField,
    FormFieldComponent,
    FormPageComponent,
    RegexHelperTooltipComponent,
    TextInputDirective,
    TranslocoPipe,
  ],
  templateUrl: './customalert-rules-edit.component.html',
  styles: `
    h2 {
      font-size: var(--vtx-text-lg);
      margin: 0;
    }

    .pattern {
      align-items: center;
      display: flex;
      gap: var(--vtx-space-2);
    }
  `,
})
export class CustomalertRulesEditComponent {
  readonly id = input<string>();
  private readonly rules = inject(CustomAlertRulesService);
  private readonly allContainers = inject(ContainersService);
  protected readonly form = new FormState<CustomalertRule, SavedRule>({
    id: this.id,
    fresh: newCustomalertRule,
    load: (id) => this.rules.getEdit(id),
    save: (rule) => (rule.id ? this.rules.update(rule) : this.rules.add(rule)),
    title: marker('Custom alert rule'),
    createdMessage: marker('added successfully'),
    link: ({ customalertRule }) => ['/customalert_module/customalert_rules/edit', customalertRule.id],
    fallback: '/customalert_module/customalert_rules/index',
  });
  protected readonly containers = optionSource<Option>({
    keepsOwn: true,
    load: () => this.allContainers.loadContainersByString({}),
    selected: () => this.form.record().container_id,
  });
}
