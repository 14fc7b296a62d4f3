import { Component, signal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { CodeCompletion, CodeEditorComponent, CodeMark } from '../shared/controls';
import { FieldComponent } from '../shared/forms';

const marksOf = (text: string): CodeMark[] =>
  [...text.matchAll(/\$\w+\$/g)].map(({ index, 0: macro }) => ({
    from: index,
    to: index + macro.length,
    class: macro.startsWith('$ARG') ? 'text-danger' : 'text-primary',
  }));

@Component({
  selector: 'vtx-code-section',
  imports: [CodeEditorComponent, FieldComponent, FormField],
  template: `
    <div class="card">
      <div class="card-header"><h5>Code editor around a text area</h5></div>
      <div class="card-body vtx-fields">
        <vtx-field label="Command line" for="command" help="Type $ for the macros.">
          <vtx-code-editor [marks]="marksOf" [completions]="completions">
            <textarea class="form-control" id="command" rows="6" [formField]="form.line"></textarea>
          </vtx-code-editor>
        </vtx-field>
        <div>
          <button type="button" class="btn btn-default" (click)="record.set({ line: '$USER1$/check_ping' })">
            The form writes another text
          </button>
        </div>
        <pre id="value" class="m-0">{{ record().line }}</pre>
      </div>
    </div>
  `,
})
export class CodeSection {
  protected readonly marksOf = marksOf;
  protected readonly completions: CodeCompletion[] = [
    { label: '$HOSTADDRESS$', detail: 'Address of the host' },
    { label: '$HOSTNAME$', detail: 'Name of the host' },
    { label: '$USER1$', detail: '/opt/plugins' },
  ];
  protected readonly record = signal({ line: '$USER1$/check_http -H $HOSTADDRESS$ -p $ARG1$ -w $ARG2$' });
  protected readonly form = form(this.record);
}
