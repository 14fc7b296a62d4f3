import { Directive, input } from '@angular/core';

/** A field that only its source can change: `<input id="Name" [vtxSourceText]="host.name" />`. The hint has what is cut off. */
@Directive({
  selector: 'input[vtxSourceText]',
  host: {
    class: 'form-control-plaintext py-0',
    readonly: '',
    '[title]': "text() || ''",
    '[value]': "text() || '–'",
  },
})
export class SourceTextDirective {
  readonly text = input.required<string | null | undefined>({ alias: 'vtxSourceText' });
}
