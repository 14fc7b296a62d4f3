import { computed, inject, signal } from '@angular/core';
import { catchError, defer, forkJoin, map, of, shareReplay } from 'rxjs';
import { optionSource } from '../../shared/controls';
import { FormState } from '../../shared/forms';
import type { Option } from '../../shared/records';
import { inBackground } from '../../shared/requests';
import { marker } from '../../shared/translation/marker';
import { joinContainers, splitContainers, withPushCommand } from './contact-containers';
import type { ContactRecord } from './contacts.records';
import { freshContact } from './contacts.rules';
import { ContactsService } from './contacts.service';

export interface ContactFormOptions {
  id?: () => string | undefined;
  /** What follows a save in place of the way back. */
  saved?: () => void;
  /** The form begins, also again after "Create another". */
  started?: () => void;
}

/** A contact's record with all that its fields choose from. Make it in a screen's field initialiser. */
export class ContactForm {
  private readonly service = inject(ContactsService);
  private readonly offeredContainers = defer(() => this.service.loadContainers()).pipe(
    map(({ containers }) => containers),
    shareReplay(1),
  );
  private readonly offered = signal<readonly Option[]>([]);
  /** Containers that the contact stays in, whatever is chosen. */
  private readonly kept = signal<readonly number[]>([]);
  readonly required = signal<number[]>([]);
  readonly areContainersChangeable = signal(true);
  readonly state: FormState<ContactRecord, { id: number }>;

  constructor({ id, saved, started }: ContactFormOptions = {}) {
    this.state = new FormState<ContactRecord, { id: number }>({
      id,
      fresh: freshContact,
      load: id && ((contactId) => this.load(contactId)),
      save: (contact) => {
        const containers = { _ids: joinContainers({ chosen: contact.containers._ids, kept: [...this.kept()] }) };
        const record = { ...contact, containers };
        return record.id ? this.service.updateContact(record) : this.service.add(record);
      },
      title: marker('Contact'),
      link: ({ id: contactId }) => ['contacts', 'edit', contactId],
      fallback: '/contacts/index',
      saved,
      loaded: started,
    });
  }

  /** All that the contact will be in once it is saved. */
  readonly containerIds = computed(() =>
    joinContainers({ chosen: this.state.record().containers._ids, kept: [...this.kept()] }),
  );
  readonly requiredNames = computed(() =>
    this.required().map((id) => this.offered().find(({ key }) => Number(key) === id)?.value),
  );
  readonly containers = optionSource({
    // What is required is known with the record
    dependsOn: () => this.state.ready(),
    load: () =>
      this.offeredContainers.pipe(
        map((options) => options.filter(({ key }) => !this.required().includes(Number(key)))),
      ),
    selected: () => this.state.record().containers._ids,
  });
  private readonly containerList = computed(() => this.containerIds().join(','));
  readonly users = optionSource({
    dependsOn: () => this.containerList(),
    load: () =>
      this.service.loadUsersByContainerId({ containerIds: this.containerIds() }).pipe(map(({ users }) => users)),
    selected: () => this.state.record().user_id,
  });
  readonly timeperiods = optionSource({
    dependsOn: () => this.containerList(),
    load: () =>
      this.service.loadTimeperiods({ container_ids: this.containerIds() }).pipe(map(({ timeperiods }) => timeperiods)),
    selected: () => {
      const { host_timeperiod_id, service_timeperiod_id } = this.state.record();
      return [host_timeperiod_id, service_timeperiod_id].filter((id) => id !== null);
    },
  });
  private readonly pushCommands = signal({ host: 0, service: 0 });
  readonly commands = optionSource({
    load: () =>
      this.service.loadCommands().pipe(
        map(({ notificationCommands, hostPushCommandId, servicePushCommandId }) => {
          this.pushCommands.set({ host: hostPushCommandId, service: servicePushCommandId });
          return notificationCommands;
        }),
      ),
    selected: () => [...this.state.record().host_commands._ids, ...this.state.record().service_commands._ids],
  });

  /** The switch for push messages was clicked. */
  followPush(kind: 'host' | 'service'): void {
    const record = this.state.record();
    const { _ids } = record[`${kind}_commands`];
    const isOn = record[`${kind}_push_notifications_enabled`] === 1;
    this.state.change({ [`${kind}_commands`]: { _ids: withPushCommand(_ids, this.pushCommands()[kind], isOn) } });
  }

  private load(id: string) {
    // Without the choice of containers the contact opens all the same, and stays in all that it is in
    const offered = inBackground(this.offeredContainers).pipe(catchError(() => of(null)));
    return forkJoin([this.service.getEdit(id), offered]).pipe(
      map(([{ contact, requiredContainers, areContainersChangeable }, options]) => {
        const { chosen, kept } = splitContainers(contact.Contact.containers._ids, requiredContainers, options);
        this.offered.set(options ?? []);
        this.required.set(requiredContainers);
        this.kept.set(kept);
        this.areContainersChangeable.set(areContainersChangeable);
        return { ...contact.Contact, containers: { _ids: chosen } };
      }),
    );
  }
}
