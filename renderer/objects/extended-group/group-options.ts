import { defer, EMPTY, type Observable, tap } from 'rxjs';
import { type OptionSource, optionSource, type SelectOption } from '../../shared/controls';
import { inBackground, type QueryParameters } from '../../shared/requests';

/** Nobody waits for it: the page's loader would stand in the way of who types. */
const quietly = (load: () => void): void => {
  inBackground(
    defer(() => {
      load();
      return EMPTY;
    }),
  ).subscribe();
};

/** The groups to choose from on a group's status page. Whoever searches among them also gets the newest rows of the one that is shown. */
export function groupOptions(settings: {
  load: (parameters: QueryParameters) => Observable<SelectOption[]>;
  shown: () => number;
  reload: () => void;
}): OptionSource<SelectOption> {
  let answered = '';
  return optionSource({
    load: ({ search, selected }) =>
      settings.load({ 'selected[]': selected, 'filter[Containers.name]': search }).pipe(
        tap(() => {
          // The first options, and those of "Refresh", come together with the rows
          if (search !== answered) quietly(settings.reload);
          answered = search;
        }),
      ),
    selected: settings.shown,
  });
}
