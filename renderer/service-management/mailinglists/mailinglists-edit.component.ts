import { Component, inject, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { ContainersService } from '../../shared/containers';
import { optionSource } from '../../shared/controls';
import { FormFieldComponent, FormPageComponent, FormState, RowListComponent } from '../../shared/forms';
import { marker } from '../../shared/translation/marker';
import type { MailinglistRecord } from './mailinglists.records';
import { freshMailinglist } from './mailinglists.rules';
import { MailinglistsService } from './mailinglists.service';

/** For new lists, too. */
@Component({
  selector: 'vtx-mailinglists-edit',
  imports: [FormFieldComponent, FormPageComponent, RowListComponent, TranslocoPipe],
  templateUrl: './mailinglists-edit.component.html',
  styles: `
    .recipient {
      display: grid;
      gap: var(--vtx-space-3);
      grid-template-columns: 1fr 1fr auto;

      button {
        align-self: start;
        // Beside the controls, not their labels
        margin-block-start: 1.5rem;
      }
    }
  `,
})
export class MailinglistsEditComponent {
  readonly id = input<string>();
  private readonly mailinglists = inject(MailinglistsService);
  private readonly allContainers = inject(ContainersService);
  protected readonly form = new FormState<MailinglistRecord, { id: number }>({
    id: this.id,
    fresh: freshMailinglist,
    load: (id) => this.mailinglists.getMailinglist(id),
    save: (list) => (list.id ? this.mailinglists.saveMailinglistEdit(list) : this.mailinglists.createMailinglist(list)),
    title: marker('Mailing list'),
    fallback: '/scm_module/mailinglists/index',
  });
  protected readonly containers = optionSource({
    keepsOwn: true,
    load: () => this.allContainers.loadContainersByString(),
    selected: () => this.form.record().container_id,
  });
  protected readonly newRecipient = () => ({ name: '', email: '' });
}
