import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { TrustAsHtmlPipe } from '../../shared/markup';
import { DetailsToastComponent } from '../../shared/overlays';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { MapSummaryToasterService } from './map-summary-toaster.service';

/** What is behind the element that the pointer rests on. */
@Component({
  selector: 'vtx-map-summary-toaster',
  imports: [DetailsToastComponent, NgTemplateOutlet, RouterLink, TranslocoPipe, TrustAsHtmlPipe],
  templateUrl: './map-summary-toaster.component.html',
  styleUrl: './map-summary-toaster.component.scss',
})
export class MapSummaryToasterComponent {
  private readonly permissions = inject(PermissionsService);
  protected readonly details = inject(MapSummaryToasterService).details;

  protected may(right: string): boolean {
    return this.permissions.may(right);
  }
}
