import { Component } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ErrorPageComponent } from './error-page.component';

@Component({
  selector: 'vtx-error403',
  imports: [ErrorPageComponent, TranslocoPipe],
  template: `
    <vtx-error-page [number]="403" [heading]="'Forbidden.' | transloco">
      {{ 'You do not have the required permissions. ' | transloco }}
    </vtx-error-page>
  `,
})
export class Error403Component {}
