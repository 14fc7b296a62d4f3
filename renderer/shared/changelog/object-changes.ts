import { Observable, of } from 'rxjs';
import type { QueryParameters } from '../requests';
import type { ChangelogAnswer } from './changelog.records';

type ObjectTypes = Readonly<Record<string, string | number>>;

/** "host", "Host" … → the server's number for that kind of object. */
export function objectTypeOf(types: ObjectTypes, name: string): number | undefined {
  const type = Object.hasOwn(types, name.toUpperCase()) ? types[name.toUpperCase()] : undefined;
  return typeof type === 'number' ? type : undefined;
}

/** The changes of one object. An address that names none has none, and nothing is asked. */
export function objectChanges(
  { id, type }: { id: string; type: number | undefined },
  load: (parameters: QueryParameters) => Observable<ChangelogAnswer>,
  parameters: QueryParameters,
): Observable<ChangelogAnswer> {
  if (!Number(id) || type === undefined) return of({ all_changes: [] });
  return load({
    ...parameters,
    'filter[Changelogs.object_id]': Number(id),
    'filter[Changelogs.objecttype_id]': [type],
  });
}
