import { marker } from '../../translation/marker';
import type { OptionsFrom } from '../options/options-from';
import { isChosen } from './choices';
import type { SelectValue } from './select-value';

/** Why there is nothing to choose. */
export function emptyReason(source: OptionsFrom | undefined): string {
  if (source?.loading()) return marker('Loading');
  if (source?.failed()) return marker('The entries could not be loaded');
  return source?.lacks?.() || marker('No entries match the selection');
}

/** Why nothing that is chosen has a name; undefined where nothing is chosen. */
export function namelessReason({ chosen, names, offer }: SelectValue, isLockedByForm: boolean): string | undefined {
  // It must not look as if it were gone
  if (offer.hasFailed) return marker('The entries could not be loaded');
  const isAny = [chosen].flat().some(isChosen);
  // Its name is on the way: "Please choose" would say that there is nothing
  if (offer.isLoading && (isAny || names.length > 0)) return '…';
  return isLockedByForm && isAny ? marker('Unknown') : undefined;
}
