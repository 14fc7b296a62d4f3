import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PermissionsService } from '../../shared/permissions/permissions.service';
import { RecipientsComponent } from '../resourcegroups/recipients.component';
import { StatusCountsComponent } from '../resourcegroups/status-counts.component';
import { ResourceStatusComponent } from '../resources/resource-status.component';
import { lookOf } from '../resources/resources.rules';
import type { SummarisedGroup } from './resourcegroups-summary.records';

/** One group: its resources with what was last said of them, and the people behind it. */
@Component({
  selector: 'vtx-resourcegroup-panel',
  imports: [RecipientsComponent, ResourceStatusComponent, StatusCountsComponent, TranslocoPipe],
  templateUrl: './resourcegroup-panel.component.html',
  styleUrl: './resourcegroup-panel.component.scss',
})
export class ResourcegroupPanelComponent {
  readonly group = input.required<SummarisedGroup>();
  readonly selectedResourceId = input<number | null>(null);
  private readonly permissions = inject(PermissionsService);
  protected readonly lookOf = lookOf;
  protected readonly rights = computed(() => ({
    edit: this.permissions.may('scmmodule.resources.edit'),
    statuslog: this.permissions.may('scmmodule.resources.statuslog'),
    users: this.permissions.may('users.edit'),
  }));
}
