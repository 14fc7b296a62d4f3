import { NgTemplateOutlet } from '@angular/common';
import { Component, DestroyRef, effect, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { TrustAsHtmlPipe } from '../../shared/markup';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { MapSummaryToasterService } from './map-summary-toaster.service';

const shownFor = 5000;

/** What is behind the element that the pointer rests on. It goes by itself, but not from under the pointer. */
@Component({
  selector: 'vtx-map-summary-toaster',
  imports: [NgTemplateOutlet, RouterLink, TranslocoPipe, TrustAsHtmlPipe],
  templateUrl: './map-summary-toaster.component.html',
  styleUrl: './map-summary-toaster.component.scss',
  host: {
    '[class.d-none]': '!summary()',
    role: 'status',
    '(mouseenter)': 'stay()',
    '(mouseleave)': 'leaveSoon()',
    '(focusin)': 'stay()',
    '(focusout)': 'leaveSoon()',
    '(document:keydown.escape)': 'service.close()',
  },
})
export class MapSummaryToasterComponent {
  protected readonly service = inject(MapSummaryToasterService);
  private readonly permissions = inject(PermissionsService);
  protected readonly summary = this.service.summary;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    effect(() => {
      this.stay();
      if (this.summary()) this.leaveSoon();
    });
    inject(DestroyRef).onDestroy(() => this.stay());
  }

  protected may(right: string): boolean {
    return this.permissions.may(right);
  }

  protected stay(): void {
    clearTimeout(this.timer);
  }

  protected leaveSoon(): void {
    this.stay();
    this.timer = setTimeout(() => this.service.close(), shownFor);
  }
}
