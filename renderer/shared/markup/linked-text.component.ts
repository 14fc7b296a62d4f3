import { Component, computed, input } from '@angular/core';

// A full stop or a bracket behind an address belongs to the sentence
const address = /(https?:\/\/[^\s<>"]*[^\s<>".,;:!?')\]])/i;

/** Plain words of a user, in which web addresses can be followed: comments name tickets and pages of the wiki. */
@Component({
  selector: 'vtx-linked-text',
  host: { class: 'vtx-formatted' },
  template: `
    @for (part of parts(); track $index) {
      @if ($odd) {
        <a [href]="part" [textContent]="part"></a>
      } @else {
        <span [textContent]="part"></span>
      }
    }
  `,
})
export class LinkedTextComponent {
  readonly text = input<string | null>();
  /** Every other part is an address. */
  protected readonly parts = computed(() => (this.text() ?? '').split(address));
}
