import { Component, computed, input } from '@angular/core';
import { contactBadges } from './contact-badges';

/** What a contact is told of hosts or of services. */
@Component({
  selector: 'vtx-contact-badges',
  template: `
    @for (badge of badges(); track $index) {
      <span [class]="'badge vtx-tint ' + badge.className" [title]="badge.title ?? ''">
        @if (badge.icon) {
          <i [class]="badge.icon" aria-hidden="true"></i><span class="visually-hidden">{{ badge.title }}</span>
        }
        {{ badge.text }}
      </span>
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex-wrap: wrap;
      gap: var(--vtx-space-1);
    }
  `,
})
export class ContactBadgesComponent {
  readonly contact = input.required<object | undefined>();
  readonly kind = input.required<'host' | 'service'>();
  protected readonly badges = computed(() =>
    contactBadges(this.contact() as Readonly<Record<string, unknown>>, this.kind()),
  );
}
