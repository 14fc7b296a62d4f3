import { Component, computed, input } from '@angular/core';
import { CodeEditorComponent } from '../../shared/controls';
import type { UserMacroRecord } from '../macros/macros.records';
import type { DefaultMacroCategory } from './commands.records';
import { macroMarks } from './commands.rules';

/** Colours and completes the macros in the text area inside. */
@Component({
  selector: 'vtx-command-line-editor',
  imports: [CodeEditorComponent],
  template: `<vtx-code-editor [marks]="marks()" [completions]="completions()"><ng-content /></vtx-code-editor>`,
})
export class CommandLineEditorComponent {
  readonly macros = input.required<{
    defaultMacros: readonly DefaultMacroCategory[];
    macros: readonly UserMacroRecord[];
  }>();
  protected readonly marks = computed(() => {
    const { macros, defaultMacros } = this.macros();
    return (text: string) => macroMarks(text, macros, defaultMacros);
  });
  protected readonly completions = computed(() => [
    ...this.macros().macros.map(({ name, description }) => ({ label: name, detail: description })),
    ...this.macros().defaultMacros.flatMap(({ macros }) =>
      macros.map(({ macro, description }) => ({ label: macro, detail: description })),
    ),
  ]);
}
