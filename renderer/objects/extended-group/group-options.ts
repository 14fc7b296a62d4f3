import { type Observable, tap } from 'rxjs';
import { type OptionSource, optionSource, type SelectOption } from '../../shared/controls';
import type { QueryParameters } from '../../shared/requests';

/** The groups to choose from on a group's status page. Whoever searches among them also gets the newest rows of the one that is shown. */
export function groupOptions(settings: {
  load: (parameters: QueryParameters) => Observable<SelectOption[]>;
  shown: () => number;
  /** In the background: a loader would stand in the way of who types. */
  poll: () => void;
  /** The rows will be loaded anew: what is opened from now on is meant for the newest ones. */
  close?: () => void;
}): OptionSource<SelectOption> {
  let answered = '';
  return optionSource({
    load: ({ search, selected }) => {
      // The first options, and those of "Refresh", come together with the rows
      if (search !== answered) settings.close?.();
      return settings.load({ 'selected[]': selected, 'filter[Containers.name]': search }).pipe(
        tap(() => {
          if (search !== answered) settings.poll();
          answered = search;
        }),
      );
    },
    selected: settings.shown,
  });
}
