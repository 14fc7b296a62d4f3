import { Component, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import type { WizardHelp } from './setup-wizard';

/** What has to be installed and prepared before the checks can work: folded until somebody asks. */
@Component({
  selector: 'vtx-wizard-help',
  imports: [TranslocoPipe],
  template: `
    <details>
      <summary><i class="fa-solid fa-life-ring" aria-hidden="true"></i> {{ help().title | transloco }}</summary>
      <p>{{ 'Please replace XXXXX with your version.' | transloco }}</p>
      <ol>
        @for (step of help().steps; track $index) {
          <li>
            @for (part of step; track $index) {
              @if (part.text; as text) {
                <p>
                  {{ text | transloco: { '0': part.place ?? '' } }}
                  @if (part.link; as link) {
                    (<a target="_blank" rel="noopener noreferrer" [href]="link">{{ link }}</a
                    >)
                  }
                </p>
              }
              @if (part.items) {
                <ul>
                  @for (item of part.items; track item) {
                    <li>{{ item }}</li>
                  }
                </ul>
              }
              @if (part.code; as code) {
                <pre tabindex="0">{{ code }}</pre>
              }
            }
          </li>
        }
      </ol>
    </details>
  `,
  styles: `
    summary {
      cursor: pointer;
      font-weight: 600;
    }

    details[open] summary {
      margin-block-end: var(--vtx-space-3);
    }

    p {
      margin-block: 0 var(--vtx-space-2);
    }

    ol {
      display: grid;
      gap: var(--vtx-space-4);
      margin: 0;
      max-inline-size: 60rem;
    }

    pre {
      background: var(--vtx-surface-sunken);
      border: 1px solid var(--vtx-line);
      border-radius: var(--vtx-radius-sm);
      margin-block: 0 var(--vtx-space-2);
      overflow: auto;
      padding: var(--vtx-space-3);
      user-select: text;
    }
  `,
})
export class WizardHelpComponent {
  readonly help = input.required<WizardHelp>();
}
