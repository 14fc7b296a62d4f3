import type { Option } from '../../shared/records';
import { withKeysOfModel } from '../../shared/controls/options/entries';
import { valuesOf } from '../../shared/records';

/** The options of a form's selects under the server's names for them. */
export type Choices = Readonly<Record<string, readonly Option[]>>;

/** The named lists of an answer. Ids become numbers, as the records have them: selects drop what isn't the same. */
export function choicesIn(answer: object, names: readonly string[]): Choices {
  const lists = answer as Record<string, Option[] | undefined>;
  return Object.fromEntries(
    names
      .filter((name) => lists[name])
      .map((name) => [name, withKeysOfModel(valuesOf(lists[name]), 'key', [], 'number') as Option[]]),
  );
}
