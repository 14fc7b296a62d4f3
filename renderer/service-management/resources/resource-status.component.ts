import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { lookOf } from './resources.rules';

/** The status of a resource as a sign in its colour. */
@Component({
  selector: 'vtx-resource-status',
  imports: [TranslocoPipe],
  template: `<i [className]="look().icon" aria-hidden="true"></i>
    <span class="visually-hidden">{{ look().label | transloco }}</span>`,
  styles: `
    :host {
      align-items: center;
      block-size: 1.125rem;
      border-radius: var(--vtx-radius-sm);
      display: inline-flex;
      flex: none;
      font-size: var(--vtx-text-xs);
      inline-size: 1.125rem;
      justify-content: center;
      position: relative;
    }
  `,
  host: { '[class]': 'look().surface' },
})
export class ResourceStatusComponent {
  readonly status = input.required<number | null>();
  protected readonly look = computed(() => lookOf(this.status()));
}
