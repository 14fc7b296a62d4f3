import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslocoPipe } from '@jsverse/transloco';
import { TrustAsHtmlPipe } from '../../shared/markup';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import type { SummaryView } from './summary-facts';

/** What a summary tells of one object: labelled values, then its members. Names and counts lead on where the user may go. */
@Component({
  selector: 'vtx-summary-facts',
  imports: [NgTemplateOutlet, RouterLink, TranslocoPipe, TrustAsHtmlPipe],
  templateUrl: './summary-facts.component.html',
  styleUrl: './summary-facts.component.scss',
})
export class SummaryFactsComponent {
  readonly summary = input.required<Pick<SummaryView, 'facts' | 'tables'>>();
  private readonly permissions = inject(PermissionsService);

  protected may(right: string): boolean {
    return this.permissions.may(right);
  }
}
