import { Component, inject } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { constant, constantFrom } from 'fast-check';
import { expect, it, vi } from 'vitest';
import { answers, happening, SlowServer, tryOrders } from '../../../testing/orders';
import { setUpPage } from '../../../testing/page-testing';
import { optionSource } from '../../controls';
import { ServerRequests } from '../../requests';
import { FormFieldComponent } from '../form-field/form-field.component';
import { FormPageComponent } from '../form-page.component';
import { FormState } from '../form-state';

interface Host {
  parent: number;
  neighbours: number[];
}

/** The server lists the first one, and finds all. */
const hosts = [1, 2, 10, 11];

@Component({
  imports: [FormFieldComponent, FormPageComponent],
  template: `
    <vtx-form-page heading="Edit" submitLabel="Save" fallback="/hosts/index" [form]="form">
      <vtx-form-field label="Parent" [select]="form.fields.parent" [options]="parents" />
      <vtx-form-field label="Neighbours" [multiSelect]="form.fields.neighbours" [options]="neighbours" />
    </vtx-form-page>
  `,
})
class HostScreen {
  private readonly requests = inject(ServerRequests);
  readonly form = new FormState<Host>({
    fresh: () => ({ parent: 0, neighbours: [] }),
    load: () => this.requests.read<Host>('/host.json'),
    save: (host) => this.requests.write('/host.json', host),
    fallback: '/hosts/index',
  });
  readonly parents = this.optionsFor(() => this.form.record().parent);
  readonly neighbours = this.optionsFor(() => this.form.record().neighbours);

  private optionsFor(selected: () => number | number[]) {
    return optionSource({
      dependsOn: () => this.form.ready(),
      searchKey: 'name',
      load: ({ parameters }) => this.requests.read<{ key: number; value: string }[]>('/hosts.json', parameters),
      selected,
    });
  }
}

/** Somebody who types the names of hosts into their fields, and looks something up in between. */
class Desk {
  private fixture!: ComponentFixture<HostScreen>;
  private readonly wanted: Host = { parent: 0, neighbours: [] };

  constructor(readonly server: SlowServer) {
    this.open();
  }

  get form(): FormState<Host> {
    return this.fixture.componentInstance.form;
  }

  open(): void {
    this.fixture?.destroy();
    this.fixture = TestBed.createComponent(HostScreen);
    this.fixture.autoDetectChanges();
  }

  name(member: keyof Host, host: number, key: string): void {
    if (member === 'parent') this.wanted.parent = host;
    else if (this.wanted.neighbours.includes(host)) return;
    else this.wanted.neighbours.push(host);
    const fields = (this.fixture.nativeElement as HTMLElement).querySelectorAll<HTMLInputElement>('[role=combobox]');
    const field = fields[member === 'parent' ? 0 : 1]!;
    field.focus();
    field.value = `srv-${host}`;
    field.dispatchEvent(new Event('input', { bubbles: true }));
    field.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
    field.blur();
  }

  async finish(): Promise<void> {
    for (let times = 0; times < 5; times++) {
      this.server.answerAll();
      await vi.advanceTimersByTimeAsync(600);
      TestBed.tick();
    }
    const { parent, neighbours } = this.form.record();
    expect({ parent, neighbours: neighbours.toSorted() }).toEqual({
      parent: this.wanted.parent,
      neighbours: this.wanted.neighbours.toSorted(),
    });
  }

  clear(): void {
    this.server.answerAll();
    this.form.discard();
    this.fixture.destroy();
  }
}

it('has the hosts that were named, also where the form was left while the server was looking for them', async () => {
  const { http } = setUpPage();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const isReady = ({ form }: Desk): boolean => form.ready();
  await tryOrders<Desk>({
    open: () =>
      new Desk(
        new SlowServer(http, ({ url, params }) => {
          if (url.includes('/host.json')) return { parent: 0, neighbours: [] };
          const name = params.get('name') ?? '';
          const selected = params.getAll('selected[]') ?? [];
          const found = hosts.filter((host) => (name ? `srv-${host}`.includes(name) : host === 1));
          return [...new Set([...found, ...selected.map(Number)])].map((key) => ({ key, value: `srv-${key}` }));
        }),
      ),
    happenings: [
      ...answers<Desk>(() => false),
      happening('names a parent', constantFrom(...hosts), (desk, host) => desk.name('parent', host, 'Enter'), isReady),
      happening(
        'names one more',
        constantFrom(...hosts),
        (desk, host) => desk.name('neighbours', host, 'Tab'),
        isReady,
      ),
      happening('leaves and comes back', constant(null), (desk) => desk.open()),
      happening('time passes', constant(null), async () => void (await vi.advanceTimersByTimeAsync(600))),
    ],
    finish: (desk) => desk.finish(),
    clear: (desk) => desk.clear(),
  });
});
