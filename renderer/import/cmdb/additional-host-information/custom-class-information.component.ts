import { NgTemplateOutlet } from '@angular/common';
import { Component, input } from '@angular/core';

/** A value of a CMDB as it is: a text, or lists and records inside each other. */
@Component({
  selector: 'vtx-custom-class-information',
  imports: [NgTemplateOutlet],
  template: `
    <ng-template #shown let-value>
      @if (elementsOf(value); as elements) {
        @for (element of elements; track $index) {
          <div><ng-container [ngTemplateOutlet]="shown" [ngTemplateOutletContext]="{ $implicit: element }" /></div>
        }
      } @else if (entriesOf(value); as entries) {
        <dl>
          @for (entry of entries; track entry[0]) {
            <dt>{{ entry[0] }}</dt>
            <dd><ng-container [ngTemplateOutlet]="shown" [ngTemplateOutletContext]="{ $implicit: entry[1] }" /></dd>
          }
        </dl>
      } @else {
        {{ value }}
      }
    </ng-template>
    <ng-container [ngTemplateOutlet]="shown" [ngTemplateOutletContext]="{ $implicit: customInfo() }" />
  `,
  styles: `
    dl {
      column-gap: var(--vtx-space-2);
      display: grid;
      grid-template-columns: minmax(4rem, max-content) minmax(0, 1fr);
      margin: 0;
    }

    div + div {
      margin-block-start: var(--vtx-space-1);
    }

    dt {
      font-weight: 600;
    }

    dd {
      margin: 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class CustomClassInformationComponent {
  readonly customInfo = input.required<unknown>();
  protected readonly elementsOf = (value: unknown): unknown[] | undefined => (Array.isArray(value) ? value : undefined);
  protected readonly entriesOf = (value: unknown): [string, unknown][] | undefined =>
    typeof value === 'object' && value !== null ? Object.entries(value) : undefined;
}
