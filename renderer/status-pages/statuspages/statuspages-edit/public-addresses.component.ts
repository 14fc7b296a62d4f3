import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { StatuspageRecord } from '../statuspages.records';

/** Where the server publishes a page: under its number, its UUID, and the name that somebody gave it. */
@Component({
  selector: 'vtx-public-addresses',
  imports: [TranslocoPipe],
  template: `
    <p>
      {{
        'Public status pages will be accessible through the numeric ID or a UUID by default. It is also possible to define a custom identifier such as "datacenter".'
          | transloco
      }}
    </p>
    <ul>
      @for (key of keys(); track $index) {
        <li>
          {{ 'https://' + hostname() + '/statuspages/publicView/' }}<b>{{ key }}</b>
          @if (key === '<uuid>') {
            <span class="text-info">{{
              'UUID will be generated after saving the status page. URL preview is only available in edit mode.'
                | transloco
            }}</span>
          }
        </li>
      }
    </ul>
  `,
  styles: `
    :host {
      color: var(--vtx-ink-muted);
      display: block;
      font-size: var(--vtx-text-sm);
    }

    p,
    ul {
      margin: 0;
    }

    ul {
      list-style: none;
      overflow-wrap: anywhere;
      padding: 0;
      user-select: text;
    }

    b {
      color: var(--vtx-ink);
    }

    span {
      margin-inline-start: var(--vtx-space-2);
    }
  `,
})
export class PublicAddressesComponent {
  readonly page = input.required<StatuspageRecord>();
  readonly hostname = input.required<string>();
  protected readonly keys = computed(() => {
    const { id, uuid, public_identifier } = this.page();
    return [id ?? '<id>', uuid ?? '<uuid>', ...(public_identifier ? [public_identifier] : [])];
  });
}
