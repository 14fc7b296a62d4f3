import { booleanAttribute, Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ErrorPageComponent } from './error-page.component';

/** Screens also place it inside a card when the object that they show doesn't exist. */
@Component({
  selector: 'vtx-error404',
  imports: [ErrorPageComponent, TranslocoPipe],
  template: `
    <vtx-error-page [number]="404" [heading]="'Oops! Not found.' | transloco" [isPart]="isPart()">
      {{ 'Looks like the object you are looking for has vanished' | transloco }} ¯\\_(ツ)_/¯
    </vtx-error-page>
  `,
})
export class Error404Component {
  readonly isPart = input(false, { transform: booleanAttribute });
}
