import type { OptionLists } from '../../shared/controls';
import { keyOf } from '../../shared/controls/options/entries';
import type { IdList } from './object-form.records';

/** The settings that are chosen from what a place offers, and the lists that their selects show. */
export type PlaceChoices<Model> = Readonly<Partial<Record<keyof Model, string>>>;

/**
 * An object that is moved, to another container or host, loses what isn't offered there. Back again it has what it has only
 * lost by that: whoever picks a wrong place by mistake loses nothing. Selects with a `[formField]` do so by themselves, once
 * the options are there; a template has to be back before that, or it would count as chosen anew and replace what was entered.
 */
export class FormerPlaces<Model extends object> {
  private place = 0;
  private readonly asLeft = new Map<number, Model>();

  constructor(
    private readonly choices: PlaceChoices<Model>,
    private readonly offered: Pick<OptionLists<string>, 'of'>,
  ) {}

  /** The form starts with an object in this place. */
  start(place: number): void {
    this.asLeft.clear();
    this.place = place;
  }

  /** What the object has again in the place that it is moved to. Call it before that one's choices are there. */
  move(object: Model, place: number): Partial<Model> {
    this.asLeft.set(this.place, object);
    this.place = place;
    const asLeft = this.asLeft.get(place);
    return asLeft ? this.chosenAgain(object, asLeft) : {};
  }

  private chosenAgain(object: Model, asLeft: Model): Partial<Model> {
    const changes: Partial<Record<keyof Model, unknown>> = {};
    for (const [name, list] of Object.entries(this.choices) as [keyof Model, string][]) {
      const offered = this.offered.of(list).options();
      const isLost = (id: number): boolean => !offered.some((option) => keyOf(option, 'key') === id);
      const has: unknown = object[name];
      const had: unknown = asLeft[name];
      if (typeof has === 'object' && has && typeof had === 'object' && had) {
        const lost = (had as IdList)._ids.filter((id) => !(has as IdList)._ids.includes(id) && isLost(id));
        if (lost.length > 0) changes[name] = { _ids: [...(has as IdList)._ids, ...lost] };
      } else if (!has && typeof had === 'number' && had > 0 && isLost(had)) changes[name] = had;
    }
    return changes as Partial<Model>;
  }
}
