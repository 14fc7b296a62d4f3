import { Component, computed, inject, input } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { EMPTY } from 'rxjs';
import { type OptionSource, optionSource, type SelectOption } from '../../shared/controls';
import { FormFieldComponent } from '../../shared/forms';
import { ObjectKinds } from './object-kinds';

/** The object of one kind that an element stands for. Another kind needs another choice: ids of hosts are no services. */
@Component({
  selector: 'vtx-object-choice',
  imports: [FormFieldComponent],
  template: `<vtx-form-field required label="Select object" [select]="field()" [options]="itemObjects" />`,
})
export class ObjectChoiceComponent {
  readonly type = input.required<string>();
  readonly field = input.required<FieldTree<number | null>>();
  private readonly kinds = inject(ObjectKinds);
  private readonly kind = computed(() => this.kinds.find(this.type()));
  protected readonly itemObjects: OptionSource<SelectOption> = optionSource<SelectOption>({
    load: ({ parameters, search }) => {
      const kind = this.kind();
      return kind ? kind.search({ ...parameters, [kind.searchKey]: search }) : EMPTY;
    },
    selected: () => this.field()().value(),
    keyType: 'number',
  });
}
