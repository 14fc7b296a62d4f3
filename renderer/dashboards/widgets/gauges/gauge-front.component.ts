import { booleanAttribute, Component, computed, inject, input, Pipe, PipeTransform } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PermissionsService } from '../../../shared/permissions/permissions.service';
import { widgetFaces } from '../../base-widget';
import { contentOf, GaugeContent, gaugeLink } from './gauge-answer';

/** Pure, so that a drawing begins anew with another answer only. */
@Pipe({ name: 'gaugeContent' })
export class GaugeContentPipe implements PipeTransform {
  readonly transform = contentOf;
}

/** The place of a gauge's drawing, which leads to the service; without a drawing it says what is missing. */
@Component({
  selector: 'vtx-gauge-front',
  imports: [TranslocoPipe, widgetFaces],
  template: `
    @if (!content().service || (drawsMetric() && !content().metric)) {
      <vtx-widget-empty [isReadonly]="isReadonly()" />
    } @else if (drawsMetric() && !content().setup) {
      <p>{{ 'The service does not report this metric.' | transloco }}</p>
    } @else {
      <a [attr.href]="link() ?? null" [attr.aria-label]="content().label"><ng-content /></a>
    }
  `,
  styles: `
    :host {
      align-items: center;
      block-size: 100%;
      display: flex;
      flex-direction: column;
      justify-content: center;
    }

    p {
      color: var(--vtx-ink-muted);
      margin: 0;
    }

    a {
      block-size: 100%;
      border-radius: var(--vtx-radius);
      inline-size: 100%;
      text-decoration: none;
    }
  `,
})
export class GaugeFrontComponent {
  readonly content = input.required<GaugeContent>();
  /** The gauge draws one metric of its service. */
  readonly drawsMetric = input(false, { transform: booleanAttribute });
  readonly isReadonly = input(false);
  private readonly permissions = inject(PermissionsService);
  protected readonly link = computed(() =>
    gaugeLink(this.content().service, (permission) => this.permissions.may(permission)),
  );
}
