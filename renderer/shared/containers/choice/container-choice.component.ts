import { Component, computed, inject, input } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { TranslocoPipe } from '@jsverse/transloco';
import { MultiSelectComponent } from '../../controls';
import { FieldComponent, FormFieldComponent } from '../../forms';
import type { PermissionPath } from '../../permissions/check-permission';
import { Translator } from '../../translation/translator.service';
import type { ContainerChoice } from './container-choice';

/** The containers of an object in its form, with those that it can't leave. */
@Component({
  selector: 'vtx-container-choice',
  imports: [FieldComponent, FormFieldComponent, MultiSelectComponent, TranslocoPipe],
  template: `
    @if (choice().changeable()) {
      <vtx-form-field
        required
        [label]="label()"
        [multiSelect]="field()"
        [options]="choice().options"
        [errorField]="['containers']"
        [caution]="choice().all().length ? '' : 'Please select a container.'"
      />
    } @else {
      <vtx-field required for="fixed-containers" [label]="label() | transloco">
        <vtx-multi-select
          id="fixed-containers"
          disabled
          [options]="choice().options"
          [value]="$any(field()().value())"
        />
      </vtx-field>
    }
    @if (requiredOptions().length > 0) {
      <vtx-field
        for="required-containers"
        [label]="'Required containers' | transloco"
        [labelRoute]="requiredBy()?.url ?? ''"
        [labelObjectId]="requiredBy() && choice().required().join(',')"
        [labelPermissions]="requiredBy()?.permission ?? ''"
        [help]="requiredHelp() && (requiredHelp() | transloco)"
      >
        <vtx-multi-select
          id="required-containers"
          disabled
          [options]="requiredOptions()"
          [value]="choice().required()"
        />
      </vtx-field>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ContainerChoiceComponent {
  readonly choice = input.required<ContainerChoice>();
  readonly field = input.required<FieldTree<readonly number[]>>();
  readonly label = input('Containers');
  /** Why the object can't leave them. */
  readonly requiredHelp = input('');
  /** The page that shows what keeps the object there, without the containers' ids, which are the end of its address. */
  readonly requiredBy = input<{ url: string; permission: PermissionPath }>();
  private readonly translator = inject(Translator);
  protected readonly requiredOptions = computed(() =>
    this.choice()
      .requiredNames()
      .map(({ id, name }) => ({
        key: id,
        value: `${name ?? this.translator.translate('RESTRICTED CONTAINER')} 🔐`,
      })),
  );
}
