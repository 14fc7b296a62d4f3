import { Component, input, model } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';

/** Parts of one page, as a rule beside its heading: `<vtx-page-tabs pageTabs [tabs]="tabs" [(selected)]="tab" />`. */
@Component({
  selector: 'vtx-page-tabs',
  imports: [TranslocoPipe],
  template: `
    @for (tab of tabs(); track tab.key) {
      <button
        type="button"
        role="tab"
        [class.active]="tab.key === selected()"
        [attr.aria-selected]="tab.key === selected()"
        (click)="selected.set(tab.key)"
      >
        {{ tab.label | transloco }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--vtx-space-4);
      margin-inline-start: var(--vtx-space-3);
    }

    button {
      background: none;
      border: 0;
      border-block-end: 2px solid transparent;
      color: var(--vtx-ink-muted);
      font-weight: 500;
      padding: var(--vtx-space-1) 0;
    }

    button:hover {
      color: var(--vtx-ink);
    }

    .active {
      border-color: var(--vtx-accent);
      color: var(--vtx-ink);
    }
  `,
  host: { role: 'tablist' },
})
export class PageTabsComponent<Key extends string> {
  readonly tabs = input.required<readonly { key: Key; label: string }[]>();
  readonly selected = model.required<Key>();
}
