import { forgetMissing, leftOf, wantedChoice } from '../../shared/controls/select/former-choice';
import { isIdList, valueIn, type Values } from './edited-object';

/** What is chosen for an object, wherever it is: another container or host takes away only what is shown and stored. */
export class MovedChoices {
  /** By these the selects of the settings know what is missing. */
  private readonly owners: Record<string, object> = {};

  ownerOf(name: string): object {
    return (this.owners[name] ??= {});
  }

  forget(): void {
    Object.values(this.owners).forEach(forgetMissing);
  }

  wanted<Model extends object>(record: Model): Model {
    return this.changed(record, (name, owner) => wantedChoice(valueIn(record, name), owner));
  }

  /** What there is of it in the place of `record`. */
  left<Model extends object>(wanted: Model, record: Model): Model {
    return this.changed(wanted, (name, owner) => leftOf(valueIn(wanted, name), valueIn(record, name), owner));
  }

  private changed<Model extends object>(record: Model, choose: (name: string, owner: object) => unknown): Model {
    const choices = Object.entries(this.owners).map(([name, owner]) => {
      const choice = choose(name, owner);
      return [name, isIdList((record as Values)[name]) ? { _ids: choice } : choice];
    });
    return { ...record, ...Object.fromEntries(choices) } as Model;
  }
}
