import { computed, DestroyRef, inject, Provider, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { map, Observable } from 'rxjs';
import { Loaded, ShownValue } from '../../shared/loaders';
import { ModalService } from '../../shared/overlays';
import type { ObjectKind } from '../states';
import { CommandDesk } from './command-desk.service';
import type { ObjectAction } from './object-actions';
import type { ObjectView } from './object-view';

/** Where the state of a host or of a service comes from, and what can be done about it. */
export interface ObjectSource<Answer> {
  kind: ObjectKind;
  load: (id: number) => Observable<Answer>;
  view: (answer: Answer) => ObjectView;
  actions: readonly ObjectAction[];
}

/** What a block reads that shows objects of both kinds. */
export type ShownObject = Pick<ObjectState, 'lastUpdated' | 'view'> & {
  readonly source: Pick<ObjectSource<unknown>, 'actions' | 'kind'>;
  readonly loaded: ShownValue<{ view: ObjectView }>;
};

/** What every component names in its `providers` that shows the state of an object. */
export const objectProviders: Provider[] = [ModalService, CommandDesk];

/**
 * One host or service as it stands, wherever it is shown: on its page, in a modal, beside a map. `open` it and place
 * `vtx-object-summary` and `vtx-object-modals`. After a command it loads again.
 */
export class ObjectState<Answer = unknown> {
  private readonly currentId = signal(0);
  readonly id = this.currentId.asReadonly();
  private readonly askedFor = signal(new Date());
  /** For `*vtxLoaded`. The view is made before anything is shown: an answer that is no such object must not take its place. */
  readonly loaded = new Loaded({
    live: true,
    load: (wish) => {
      this.begun.update((count) => count + 1);
      return this.source.load(this.id()).pipe(
        map((result) => {
          const view = this.source.view(result);
          if (wish === 'for a reason') this.askedFor.set(new Date());
          return { result, view };
        }),
      );
    },
    taken: ({ view }) => this.taken(view),
  });
  readonly result = computed(() => this.loaded.value()?.result);
  readonly view = computed(() => this.loaded.value()?.view);
  /** The last load that somebody asked for: what has rows or entries of its own follows that, and never moves by the clock. */
  readonly lastUpdated = this.askedFor.asReadonly();
  private readonly begun = signal(0);
  /** Counts the loads that have begun, for what loads along. */
  readonly loads = this.begun.asReadonly();
  private readonly desk = inject(CommandDesk);

  constructor(
    readonly source: ObjectSource<Answer>,
    private readonly taken: (view: ObjectView) => void = () => undefined,
  ) {
    this.desk.reload$.pipe(takeUntilDestroyed(inject(DestroyRef))).subscribe(() => {
      if (this.id() > 0) this.loaded.poll();
    });
  }

  /** The former object goes at once: it must not stand under another one's name. An id that is none asks for nothing. */
  open(id: number): void {
    this.loaded.clear();
    this.currentId.set(id);
    if (id > 0) this.loaded.load();
  }

  /** For buttons and addresses that name an action; the server decides whether it makes sense. */
  run(name: string, view = this.view()): void {
    const action = this.source.actions.find((known) => known.name === name);
    if (action && view) this.desk.run(action, view);
  }
}
