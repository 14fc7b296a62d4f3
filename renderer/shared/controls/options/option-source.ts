import { signal, untracked } from '@angular/core';
import type { Observable } from 'rxjs';
import { valuesOf } from '../../records';
import { angular, inBackground, NewestRequest, QueryParameters } from '../../requests';
import { Chosen, Entry, Key, keysOf, KeyType, withChosen, withKeysOfModel } from './entries';

export interface OptionQuery {
  search: string;
  selected: readonly Key[];
  /** Both of them as the server's parameters. */
  parameters: QueryParameters;
}

export interface OptionSourceSettings<Option extends Entry> {
  load: (query: OptionQuery) => Observable<readonly Option[] | Readonly<Record<string, Option>> | null | undefined>;
  /** The select's value. */
  selected: () => Chosen;
  /** The server's parameter for the typed text, such as "filter[Hosts.name]". */
  searchKey?: string;
  /** The select's `optionValue`. */
  optionValue?: string;
  /** Only needed where the model can be empty and the server sends keys of the other type. */
  keyType?: KeyType;
}

/**
 * The options of one select, loaded from the server. A select drops what is no option any more; this keeps it from
 * dropping what the user has chosen only because a search didn't find it, an older answer came late, one failed, or the
 * server wrote an id as a text.
 */
export class OptionSource<Option extends Entry> {
  private readonly list = signal<readonly Option[]>([]);
  private readonly request = new NewestRequest();
  /** Set until the first answer after a `load`: then what is chosen may go, whatever the user typed meanwhile. */
  private startsAnew = true;
  private text = '';
  readonly options = this.list.asReadonly();
  readonly loading = this.request.loading;

  constructor(private readonly settings: OptionSourceSettings<Option>) {}

  /** For the first list, and whenever something else than the typed text has changed, such as the container. */
  load(): void {
    this.startsAnew = true;
    // An effect that loads must not run again with every choice
    untracked(() => this.ask());
  }

  /** The select's `searchCallback`. */
  readonly search = (text: string): void => {
    this.text = text;
    this.ask();
  };

  /** Without a request, for example when no container is chosen. */
  clear(): void {
    this.request.cancel();
    this.startsAnew = true;
    this.list.set([]);
  }

  private ask(): void {
    const { searchKey } = this.settings;
    const search = this.text;
    const selected = keysOf(this.settings.selected());
    const parameters = { ...angular, ...(searchKey ? { [searchKey]: search } : {}), 'selected[]': selected };
    this.request.load(inBackground(this.settings.load({ search, selected, parameters })), {
      next: (answer) => this.take(valuesOf(answer as readonly Option[])),
    });
  }

  private take(answer: readonly Option[]): void {
    const field = this.settings.optionValue ?? 'key';
    const selected = keysOf(this.settings.selected());
    const options = withKeysOfModel(answer, field, selected, this.settings.keyType);
    this.list.set((this.startsAnew ? options : withChosen(options, this.list(), field, selected)) as Option[]);
    this.startsAnew = false;
  }
}

/** Call it where a field of a component is set. */
export const optionSource = <Option extends Entry>(settings: OptionSourceSettings<Option>): OptionSource<Option> =>
  new OptionSource(settings);
