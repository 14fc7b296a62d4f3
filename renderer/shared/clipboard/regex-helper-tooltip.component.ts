import { Component, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PopoverDirective } from '../overlays';
import { marker } from '../translation/marker';

const sample = 'webserver';

/** Five patterns to remember, where a filter takes regular expressions. `before` and `after` frame the marked token. */
const examples = [
  { token: '.*', before: '', marked: sample, after: '', explanation: marker('Match anything regex') },
  { token: '.', before: 'web', marked: '.', after: 'erver', explanation: marker('Match any character') },
  { token: '^', before: '', marked: '^', after: 'ebserver', explanation: marker('Match the beginning of a string') },
  { token: '$', before: 'webserve', marked: '$', after: '', explanation: marker('Match the end of a string') },
  { token: '|', before: 'wan', marked: '|', after: 'lan', explanation: marker('Match either of the sequences') },
];

@Component({
  selector: 'vtx-regex-helper-tooltip',
  imports: [PopoverDirective, TranslocoPipe],
  template: `
    <button
      type="button"
      data-beside-field
      class="fa-regular fa-lightbulb"
      popoverPlacement="left"
      [class.lit]="lit()"
      [vtxPopover]="help"
      [attr.aria-label]="'RegEx Examples' | transloco"
      (mouseenter)="lit.set(true)"
      (mouseleave)="lit.set(false)"
    ></button>
    <ng-template #help>
      <div class="help">
        <h3>{{ 'RegEx Examples' | transloco }}</h3>
        <dl>
          @for (example of examples; track example.token) {
            <dt>
              <span class="badge vtx-tint bg-primary">{{ example.token }}</span>
            </dt>
            <dd>
              <code
                >{{ example.before }}<b>{{ example.marked }}</b
                >{{ example.after }}</code
              >
              {{ example.explanation | transloco }}
            </dd>
          }
        </dl>
      </div>
    </ng-template>
  `,
  styles: `
    button {
      background: none;
      border: 0;
      color: inherit;
      cursor: help;
      padding: 0;
    }

    .lit {
      color: #ffe205;
      text-shadow: 0 0 6px #ffe205;
    }

    .help {
      inline-size: 400px;
      padding: var(--vtx-space-3) var(--vtx-space-4);
    }

    h3 {
      font-size: var(--vtx-text-md);
      margin-block-end: var(--vtx-space-2);
    }

    dl {
      align-items: baseline;
      display: grid;
      gap: var(--vtx-space-1) var(--vtx-space-2);
      grid-template-columns: 2.5rem 1fr;
      margin: 0;
    }

    dd {
      margin: 0;
    }

    code {
      color: inherit;
      display: inline-block;
      inline-size: 6rem;
    }

    b {
      color: var(--vtx-accent);
    }
  `,
})
export class RegexHelperTooltipComponent {
  protected readonly examples = examples;
  protected readonly lit = signal(false);
}
