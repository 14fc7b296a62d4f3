import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { CmdbObject } from './cmdb-object';
import { CustomClassInformationComponent } from './custom-class-information.component';

/** One object of a CMDB: its class and state, and its attributes in sections. */
@Component({
  selector: 'vtx-cmdb-object',
  imports: [CustomClassInformationComponent, TranslocoPipe],
  templateUrl: './cmdb-object.component.html',
  styleUrl: './cmdb-object.component.scss',
})
export class CmdbObjectComponent {
  readonly object = input.required<CmdbObject>();
}
