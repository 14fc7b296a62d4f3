import { Entries, entriesSince, missesSecret } from '../drafts/entries-since';
import type { KeptOfForm } from '../form-options';
import { goneOnFrom, isContested, isEqual, mergedRecord, withKnown } from './merged';

const copyOf = <Model>(model: Model): Model => structuredClone(model);

/**
 * What a form knows of its record beside what stands in it: as it began, as the server has it, as it was sent. It never touches
 * the record itself, but says what it becomes.
 */
export class RecordVersions<Model extends object> {
  /** What the form began with: the stored record, and defaults that nobody has typed. */
  private begun: Model | undefined;
  /** As the server has it. */
  private stored: Model | undefined;
  /** What the last save took with it, or the form began with. */
  private sent: Model | undefined;
  /** The record of the save that is under way, as its user saw it at the press. None: it goes out as it is by then. */
  private pressed: Model | undefined;
  /** No answer has said that they were saved: the server may have any of them all the same. */
  private unanswered: readonly Model[] = [];
  /** Others have changed the same as the user, and learn of it from nobody else. */
  overrules = false;
  /** When the user last did something: on an earlier visit or before the last save, or since. Options and defaults change a record, too. */
  entered: 'nothing' | 'earlier' | 'since' = 'nothing';

  constructor(private readonly rules: KeptOfForm<Model>) {}

  /** `unanswered` are saves of an earlier visit, which lack their secrets: the server can still finish one of them. */
  start(loaded: Model, record: Model, unanswered: readonly Model[] = []): void {
    this.sent = copyOf(record);
    this.begun = this.stored = copyOf(loaded);
    this.unanswered = unanswered.map((sent) => withKnown(sent, loaded));
    this.overrules = false;
  }

  /** The record with proposals that arrive late, in all that nobody has touched. */
  withDefaults(record: Model, members: Partial<Model>): Model {
    const before = this.begun ?? record;
    this.begun = { ...before, ...copyOf(members) };
    const untouched = Object.fromEntries(
      Object.entries(members).filter(([name]) => isEqual(before[name as keyof Model], record[name as keyof Model])),
    );
    // They aren't entered, neither since the last save nor since the form began
    this.sent &&= { ...this.sent, ...copyOf(untouched) };
    return { ...record, ...copyOf(untouched) };
  }

  /** The record with what the server has by now, beside the user's own changes. */
  withStored(record: Model, members: Partial<Model>): Model {
    const before = this.begun ?? record;
    this.stored = this.stored && { ...this.stored, ...copyOf(members) };
    this.begun = { ...before, ...copyOf(members) };
    this.pressed &&= mergedRecord(before, this.pressed, copyOf(this.begun));
    return mergedRecord(before, record, copyOf(this.begun));
  }

  /** The same before a save, for a whole record that was read again. Undefined: others have changed nothing. */
  withOthers(record: Model, now: Model): Model | undefined {
    this.findSaved(now);
    this.unanswered = [];
    const before = this.stored;
    if (!before || isEqual(before, now)) return undefined;
    const { inseparable } = this.rules;
    const begun = this.begun ?? before;
    this.stored = copyOf(now);
    // A default that nobody has typed is no reason to undo what others have stored
    this.begun = mergedRecord(before, copyOf(now), begun);
    const joint = copyOf(this.begun);
    const join = (own: Model): Model => {
      this.overrules ||= isContested(begun, own, joint, inseparable);
      return mergedRecord(begun, own, copyOf(joint), inseparable);
    };
    this.pressed &&= join(this.pressed);
    return join(record);
  }

  /** An answer that lacks members says nothing of them. */
  completed(answer: Model): Model {
    return withKnown(answer, this.stored);
  }

  /** All that the user has changed in a record stands in what is stored now. */
  holds(now: Model, record: Model): boolean {
    this.findSaved(now);
    return isEqual(mergedRecord(this.stored ?? now, record, now, this.rules.inseparable), now);
  }

  /** A secret that was typed on an earlier visit isn't there, and the stored one would go for nothing. */
  missesSecret(record: Model): boolean {
    return this.stored !== undefined && missesSecret(record, this.stored, this.rules.secrets);
  }

  private findSaved(now: Model): void {
    const saved = this.stored && goneOnFrom(this.stored, this.unanswered, now, this.rules.inseparable);
    if (saved !== this.stored) this.begun = this.stored = saved;
  }

  /** "Save" was pressed: what is entered from now on isn't part of it. */
  press(record: Model): void {
    if (this.entered === 'since') this.entered = 'earlier';
    this.pressed = copyOf(record);
  }

  /** A choice, or the screen itself, brings something since: nobody can tell any more what of the record belongs to the press. */
  forgetPress(): void {
    this.pressed = undefined;
  }

  /** What the save takes with it. */
  taken(record: Model): Model {
    if (!this.pressed) this.press(record);
    return copyOf(this.pressed!);
  }

  send(model: Model): void {
    this.sent = copyOf(model);
    this.unanswered = [...this.unanswered, this.sent];
  }

  wasSent(record: Model): boolean {
    return isEqual(this.sent, record);
  }

  keepSaved(record: Model): void {
    this.begun = this.stored = record;
    this.unanswered = [];
    this.overrules = false;
  }

  entries(record: Model): Entries<Model> | undefined {
    return this.begun && entriesSince(this.begun, record, this.rules.secrets, this.unanswered);
  }

  /** What was entered while a save was under way. */
  entriesSinceSent(record: Model): Entries<Model> | undefined {
    return this.sent && this.entered === 'since' ? entriesSince(this.sent, record, this.rules.secrets) : undefined;
  }
}
