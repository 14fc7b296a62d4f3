import { type Signal, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { lacksHost, OptionLists, type OptionsFrom, type SelectOptions } from '../../shared/controls';
import type { AwaitedValues } from '../../shared/forms';
import { hostKind, type ObjectKind } from '../states';
import type { Choices } from './choices';
import { valueIn } from './edited-object';
import { type SettingField, settingFields } from './setting-fields';

/** What the selects of the settings offer, under the server's names for the lists. */
export class SettingOptions {
  private readonly choices = signal<Choices>({});
  private sources: Readonly<Record<string, OptionsFrom>> = {};
  /** Which of the chosen are no option any more shows only once these are there. */
  readonly awaited: AwaitedValues[] = [];

  constructor(
    private readonly kind: ObjectKind,
    private readonly record: Signal<object>,
  ) {}

  of(name: string): SelectOptions {
    return this.choices()[name] ?? this.sources[name];
  }

  set(choices: Choices): void {
    this.choices.update((former) => ({ ...former, ...choices }));
  }

  /**
   * Options of several settings that come in one answer: their selects tell when it is under way or has failed, and ask
   * again. Lists that were offered otherwise go first.
   */
  from(
    names: readonly string[],
    load: () => Observable<object>,
    taken?: (answer: object) => void,
  ): OptionLists<string> {
    const selected = Object.fromEntries(names.map((name) => [name, () => this.chosenFrom(name)]));
    const lists = new OptionLists({
      load,
      selected,
      keyType: 'number',
      ...(taken ? { taken } : {}),
      ...(this.kind === hostKind ? {} : { lacking: lacksHost }),
    });
    this.sources = { ...this.sources, ...Object.fromEntries(names.map((name) => [name, lists.of(name)])) };
    this.awaited.push(lists.awaited);
    return lists;
  }

  private chosenFrom(list: string): (string | number)[] {
    const settings = Object.entries<SettingField>(settingFields).filter(([, { options }]) => options === list);
    return settings.flatMap(([name]) => (valueIn(this.record(), name) ?? []) as string | number | (string | number)[]);
  }
}
