import { marker } from '../../shared/translation/marker';

/** Templates are named; hosts and services have a header of their own. */
export function headingOf(type: string): { text: string; isNamed: boolean } {
  if (type === 'servicetemplate') return { text: marker('Service template:'), isNamed: true };
  if (type === 'hosttemplate') return { text: marker('Host template:'), isNamed: true };
  return { text: marker('Object:'), isNamed: false };
}
