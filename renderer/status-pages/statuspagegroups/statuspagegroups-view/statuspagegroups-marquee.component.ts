import { NgTemplateOutlet } from '@angular/common';
import { Component, input } from '@angular/core';
import { LabelLinkComponent } from '../../../shared/actions';
import type { StatuspagegroupProblem } from '../statuspagegroups.records';
import { StatuspageIconSimpleComponent } from './statuspage-icon-simple.component';

/** Problems that pass by without an end: the list stands there twice, and the second takes over where the first began. */
@Component({
  selector: 'vtx-statuspagegroups-marquee',
  imports: [LabelLinkComponent, NgTemplateOutlet, StatuspageIconSimpleComponent],
  template: `
    <ng-template #list>
      @for (problem of problems(); track $index) {
        <li>
          <vtx-statuspage-icon-simple [cumulatedState]="problem.cumulatedState" />
          <vtx-label-link
            route="/statuspages/view"
            permissions="statuspages.view"
            [objectId]="problem.statuspage.statuspage.id"
            >{{ problem.statuspage.statuspage.name }}</vtx-label-link
          >
          <span>{{ problem.collection.name }} / {{ problem.category.name }}</span>
        </li>
      }
    </ng-template>
    <ul>
      <ng-container [ngTemplateOutlet]="list" />
    </ul>
    <ul inert aria-hidden="true">
      <ng-container [ngTemplateOutlet]="list" />
    </ul>
  `,
  styles: `
    :host {
      display: flex;
      gap: 1rem;
      overflow: hidden;
      user-select: none;
    }

    ul {
      animation: pass 30s linear infinite;
      display: flex;
      flex: none;
      gap: 1rem;
      justify-content: space-around;
      list-style: none;
      margin: 0;
      min-inline-size: 100%;
      padding: 0;
    }

    li {
      align-items: center;
      display: flex;
      gap: var(--vtx-space-1);
      white-space: nowrap;
    }

    span {
      color: var(--vtx-ink-muted);
    }

    :host(:hover) ul,
    :host(:focus-within) ul {
      animation-play-state: paused;
    }

    @keyframes pass {
      to {
        transform: translateX(calc(-100% - 1rem));
      }
    }

    @media (prefers-reduced-motion: reduce) {
      :host {
        overflow-x: auto;
      }

      ul {
        animation: none;
      }

      ul[inert] {
        display: none;
      }
    }
  `,
})
export class StatuspagegroupsMarqueeComponent {
  readonly problems = input<readonly StatuspagegroupProblem[]>([]);
}
