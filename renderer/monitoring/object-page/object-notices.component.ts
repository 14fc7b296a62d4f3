import { Component, computed, input, linkedSignal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { hostKind } from '../states';
import { marker } from '../../shared/translation/marker';
import { CareCardsComponent } from './care-cards.component';
import type { ObjectView } from './object-view';

/** What there is to know before the check itself: who is on it, whether it flaps, and for a service how its host is doing. */
@Component({
  selector: 'vtx-object-notices',
  imports: [CareCardsComponent, LabelLinkComponent, TranslocoPipe],
  template: `
    <vtx-care-cards [care]="view().care" />
    @if (view().status.isFlapping && !flappingNoticeClosed()) {
      <div class="alert alert-warning alert-dismissible" role="alert">
        <i class="fa-solid fa-circle-half-stroke" aria-hidden="true"></i> {{ flapping() | transloco }}
        <button
          type="button"
          class="btn-close"
          [attr.aria-label]="'Close' | transloco"
          (click)="flappingNoticeClosed.set(true)"
        ></button>
      </div>
    }
    @if (view().hostCare; as host) {
      @if (host.hasProblem) {
        <section class="card problem">
          <h5>
            <i class="fa-solid fa-triangle-exclamation" aria-hidden="true"></i>
            {{ 'Problem with host detected!' | transloco }}
          </h5>
          <vtx-label-link route="/hosts/browser" permissions="hosts.browser" [objectId]="host.hostId">{{
            host.displayName
          }}</vtx-label-link>
        </section>
      }
      <vtx-care-cards [care]="host" />
    }
  `,
  styleUrl: './object-notices.component.scss',
  host: { '[class.d-none]': 'isEmpty()' },
})
export class ObjectNoticesComponent {
  readonly view = input.required<ObjectView>();
  private readonly isFlapping = computed(() => this.view().status.isFlapping);
  /** Until the next time that it flaps: a page can stay open for days. */
  protected readonly flappingNoticeClosed = linkedSignal({ source: this.isFlapping, computation: () => false });
  /** The cards of somebody's care are elements also without any content, and would keep a gap open. */
  protected readonly isEmpty = computed(() => {
    const { care, hostCare, status } = this.view();
    const isCaredFor = [care, hostCare].some((one) => one?.downtime || one?.acknowledgement);
    return !isCaredFor && !hostCare?.hasProblem && (!status.isFlapping || this.flappingNoticeClosed());
  });
  protected readonly flapping = computed(() =>
    this.view().kind === hostKind
      ? marker('The state of this host is currently flapping!')
      : marker('The state of this service is currently flapping!'),
  );
}
