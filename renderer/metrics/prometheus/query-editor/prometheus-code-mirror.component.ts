import { Component, inject, input, numberAttribute, viewChild } from '@angular/core';
import { CodeEditorComponent } from '../../../shared/controls';
import { PrometheusAutocompleteService } from './prometheus-autocomplete.service';

/** Makes a PromQL editor of the text area inside. */
@Component({
  selector: 'vtx-prometheus-code-mirror',
  imports: [CodeEditorComponent],
  template: `<vtx-code-editor [rows]="rows()" [language]="language"><ng-content /></vtx-code-editor>`,
})
export class PrometheusCodeMirrorComponent {
  readonly rows = input(6, { transform: numberAttribute });
  protected readonly language = inject(PrometheusAutocompleteService).language;
  private readonly editor = viewChild.required(CodeEditorComponent);

  insert(text: string): void {
    this.editor().insert(text);
  }
}
