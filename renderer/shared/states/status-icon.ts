import { inject, linkedSignal, Signal } from '@angular/core';
import { Translator } from '../translation/translator.service';
import { ObjectKind } from './object-kind';
import { isHard, lookOfStatus, notMonitoredLook, StateLook, StatusRecord } from './state-look';

export type MaybeStatus = StatusRecord | null | undefined;

// These stand thousands of times on a page: titles are attributes, and texts are read where the template needs them.

const dotClass = (buttonClass: string, soft: boolean, circleClass: string): string =>
  `vtx-state btn ${buttonClass}${soft ? ' opacity-50' : ''} ${circleClass}`;

/** A state from the server's status record. Where no record is given, the icon keeps what it showed. */
export class StatusIcon {
  readonly look: Signal<StateLook>;
  private readonly translator = inject(Translator);

  constructor(
    kind: ObjectKind,
    status: Signal<MaybeStatus>,
    private readonly circleClass: Signal<string>,
    readonly flappingGap: number,
  ) {
    this.look = linkedSignal<MaybeStatus, StateLook>({
      source: status,
      computation: (record, previous) => (record ? lookOfStatus(kind, record) : (previous?.value ?? notMonitoredLook)),
    });
  }

  get classes(): string {
    return dotClass(this.look().buttonClass, this.look().soft, this.circleClass());
  }

  /** A dot is a picture named by its title; with content inside, the content speaks. */
  get role(): string | null {
    return this.circleClass() ? 'img' : null;
  }

  get title(): string {
    const { name, hardness } = this.look();
    const text = this.translator.translate(name);
    return hardness ? `${text} ${this.translator.translate(hardness)}` : text;
  }
}

/** A state from its bare number. Where no state of the table is given, the icon keeps what it showed. */
export class SimpleStatusIcon {
  private readonly look: Signal<{ buttonClass: string; name: string }>;
  private readonly translator = inject(Translator);

  constructor(
    kind: ObjectKind,
    state: Signal<number | null | undefined>,
    private readonly hardstate: Signal<unknown>,
  ) {
    this.look = linkedSignal<number | null | undefined, { buttonClass: string; name: string }>({
      source: state,
      computation: (number, previous) => kind.states[number ?? -1] ?? previous?.value ?? notMonitoredLook,
    });
  }

  get classes(): string {
    return dotClass(this.look().buttonClass, !isHard(this.hardstate()), 'status-circle');
  }

  get title(): string {
    return this.translator.translate(this.look().name);
  }
}
