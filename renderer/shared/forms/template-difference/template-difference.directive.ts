import { computed, Directive, input, OnChanges, output, signal, SimpleChanges } from '@angular/core';
import { differsFromTemplate, templateText } from './difference';

/** What both markers do: compare a field with its template and put the template's value back. */
@Directive()
export class TemplateDifferenceDirective implements OnChanges {
  readonly value = input<unknown>();
  readonly templateValue = input<unknown>();
  /** `never` fits every field: the form that binds the value knows its type, the marker only passes it on. */
  readonly valueChange = output<never>();
  readonly valueResetted = output<unknown>();
  readonly differs = signal(false);
  readonly templateText = computed(() => templateText(this.templateValue()));

  /** Follows the value only: a template that is being exchanged says nothing until its values are taken over. */
  ngOnChanges(changes: SimpleChanges): void {
    if (changes['value']) this.differs.update((last) => differsFromTemplate(this.value(), this.templateValue(), last));
  }

  restore(): void {
    this.valueChange.emit(this.templateValue() as never);
    this.valueResetted.emit(this.templateValue());
  }
}
