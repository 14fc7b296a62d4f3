import { marker } from '../../translation/marker';

const reasons: Readonly<Record<number, string>> = {
  0: marker('No answer came: it may have been saved.'),
  401: marker('Not saved: you are no longer signed in.'),
  403: marker('Not saved: you do not have the required permissions.'),
  404: marker('Not saved: what you edit no longer exists on the server.'),
};

/** What no field can say of a refused save, as an English text; nothing when the fields say it. */
export function reasonNotSaved(status: number | undefined): string | undefined {
  if (status === undefined) return undefined;
  return reasons[status] ?? (status >= 500 ? marker('Not saved: the server reports an error.') : undefined);
}
