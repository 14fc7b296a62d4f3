import { Component, input } from '@angular/core';

@Component({
  selector: 'vtx-badge-outline',
  template: `<span [class]="'badge border border-' + color() + ' text-' + color()"><ng-content /></span>`,
  // The bright theme colours are not readable as text
  styles: `
    .text-success {
      color: var(--vtx-ok-ink) !important;
    }

    .text-warning {
      color: var(--vtx-warning-ink) !important;
    }

    .text-danger {
      color: var(--vtx-critical-ink) !important;
    }

    .text-info {
      color: color-mix(in srgb, #33b5e5 65%, var(--vtx-ink)) !important;
    }

    .text-primary {
      color: var(--vtx-accent) !important;
    }

    .text-secondary {
      color: var(--vtx-ink-muted) !important;
    }
  `,
})
export class BadgeOutlineComponent {
  /** A colour name of the theme, such as "success". */
  readonly color = input('primary');
}
