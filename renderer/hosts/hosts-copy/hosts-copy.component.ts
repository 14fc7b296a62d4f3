import { Component, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { catchError, EMPTY, map } from 'rxjs';
import {
  BatchRow,
  batchResult,
  FieldComponent,
  FormPageComponent,
  FormState,
  RowCardComponent,
} from '../../shared/forms';
import { NoRecordsComponent } from '../../shared/lists';
import { idsOf } from '../../monitoring/object-form';
import { marker } from '../../shared/translation/marker';
import type { HostRecord } from '../host-form/host-record';
import { HostsService } from '../hosts.service';

interface HostCopyEntry extends BatchRow {
  Source: { id: number; name: string; address: string };
  /** Without an id until the server has made the copy. */
  Host: HostRecord;
}

const fields = [
  { name: 'name', id: 'HostName', label: marker('Host name'), help: marker('Name of the new host'), required: true },
  {
    name: 'address',
    id: 'HostAddress',
    label: marker('Address'),
    help: marker('Address of the new host'),
    required: true,
  },
  { name: 'description', id: 'HostDescription', label: marker('Description'), help: '', required: false },
  { name: 'host_url', id: 'HostUrl', label: marker('Host URL'), help: '', required: true },
] as const;

type EditedField = (typeof fields)[number]['name'];

const entryOf = ({ Host: { id, ...host } }: { Host: HostRecord & { id: number } }): HostCopyEntry => ({
  Source: { id, name: host.name, address: host.address },
  Host: host,
  Error: null,
});

/** New hosts with the settings of existing ones. */
@Component({
  selector: 'vtx-hosts-copy',
  imports: [FieldComponent, FormPageComponent, NoRecordsComponent, RowCardComponent, TranslocoPipe],
  templateUrl: './hosts-copy.component.html',
})
export class HostsCopyComponent {
  readonly ids = input.required<string>();
  private readonly service = inject(HostsService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly fields = fields;
  /** By the position of the entry. */
  protected readonly isHostnameInUse = signal<Readonly<Record<number, boolean>>>({});
  protected readonly form = new FormState<{ hosts: HostCopyEntry[] }>({
    fresh: () => ({ hosts: [] }),
    load: () => this.service.getHostsCopy(idsOf(this.ids())).pipe(map((hosts) => ({ hosts: hosts.map(entryOf) }))),
    save: ({ hosts }) => this.copy(hosts),
    fallback: '/hosts/index',
  });

  protected change(index: number, field: EditedField, value: string): void {
    const hosts = this.form
      .record()
      .hosts.map((entry, place) => (place === index ? { ...entry, Host: { ...entry.Host, [field]: value } } : entry));
    this.form.change({ hosts });
  }

  protected checkForDuplicateHostname(name: string, index: number): void {
    if (name === '') {
      this.isHostnameInUse.update((names) => ({ ...names, [index]: false }));
      return;
    }
    const check = this.service.checkForDuplicateHostname(name).pipe(
      catchError(() => EMPTY),
      takeUntilDestroyed(this.destroyRef),
    );
    check.subscribe((isInUse) => {
      if (this.form.record().hosts[index]?.Host.name !== name) return;
      this.isHostnameInUse.update((names) => ({ ...names, [index]: isInUse }));
    });
  }

  private copy(hosts: readonly HostCopyEntry[]) {
    return batchResult<HostCopyEntry>(this.service.saveHostsCopy(hosts), (result) =>
      this.form.change({ hosts: result }),
    );
  }
}
