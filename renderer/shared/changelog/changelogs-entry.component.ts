import { Component, computed, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { PermissionsService } from '../permissions/permissions.service';
import { isSecret, SecretComponent } from '../secrets';
import { changedSections, ChangelogEntryChange, ChangelogFieldValue } from './changed-sections';
import type { ChangelogEntry } from './changelog.records';
import { entryLook, entryRoute, isGone } from './entry-look';

/** One change in a list of changes: when, what was done, to which object, by whom, and the data before and after. */
@Component({
  selector: 'vtx-changelogs-entry',
  imports: [SecretComponent, TranslocoPipe],
  templateUrl: './changelogs-entry.component.html',
  styleUrl: './changelogs-entry.component.scss',
})
export class ChangelogsEntryComponent {
  readonly changelogentry = input.required<ChangelogEntry>();
  protected readonly entry = computed(() => changedSections(this.changelogentry().data_unserialized));
  protected readonly look = computed(() => entryLook(this.changelogentry()));
  protected readonly route = computed(() => entryRoute(this.changelogentry()));
  protected readonly isGone = computed(() => isGone(this.changelogentry()));
  protected readonly maySeeUsers = computed(() => this.permissions.may('users.edit'));
  private readonly permissions = inject(PermissionsService);
  protected readonly isSecret = isSecret;

  protected readonly formerOf = (change: ChangelogEntryChange, field: string): ChangelogFieldValue | undefined =>
    change.old.find((former) => former.field === field);

  /** "command_id" is shown as "command". */
  protected readonly labelOf = (field: string): string => field.replace('_id', '');
}
