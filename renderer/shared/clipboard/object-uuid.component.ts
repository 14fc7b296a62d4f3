import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { CopyToClipboardComponent } from './copy-to-clipboard.component';

@Component({
  selector: 'vtx-object-uuid',
  imports: [CopyToClipboardComponent, TranslocoPipe],
  template: `<vtx-copy-to-clipboard class="text-muted" [data]="uuid() ?? ''"
    >{{ 'UUID' | transloco }}: {{ uuid() }}</vtx-copy-to-clipboard
  >`,
})
export class ObjectUuidComponent {
  readonly uuid = input<string>();
}
