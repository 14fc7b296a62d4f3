import { Component, computed, input, output } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { BbCodeEditorComponent } from '../../../shared/bb-code';
import { FieldComponent } from '../../../shared/forms';
import { bbCodeToMarkup, TrustAsHtmlPipe } from '../../../shared/markup';

/** A formatted text with what readers will see of it. */
@Component({
  selector: 'vtx-information-field',
  imports: [BbCodeEditorComponent, FieldComponent, TranslocoPipe, TrustAsHtmlPipe],
  template: `
    <vtx-field [for]="name()" [errorField]="name()" [label]="label() | transloco" [help]="help() | transloco">
      <vtx-bb-code-editor [id]="name()" [bbcode]="text()" (bbcodeChange)="textChange.emit($event)" />
      @if (text()) {
        <div class="preview vtx-formatted" [innerHTML]="html() | trustAsHtml"></div>
      }
    </vtx-field>
  `,
  styles: `
    .preview {
      background: var(--vtx-surface-sunken);
      border-radius: var(--vtx-radius-sm);
      margin-block-start: var(--vtx-space-2);
      padding: var(--vtx-space-2) var(--vtx-space-3);
    }
  `,
})
export class InformationFieldComponent {
  /** Of the record's member, which is where the server reports its errors. */
  readonly name = input.required<string>();
  readonly label = input.required<string>();
  readonly help = input.required<string>();
  readonly text = input.required<string | null>();
  readonly textChange = output<string>();
  protected readonly html = computed(() => bbCodeToMarkup(this.text() ?? ''));
}
