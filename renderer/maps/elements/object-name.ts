import { shortenLabel } from '../canvas/placement';
import type { MapItemStatus, ObjectNames } from '../maps.records';

/** The name that an answer carries for an object of this type. */
export function objectName(type: string, data: ObjectNames): string {
  switch (type) {
    case 'host':
      return data.Host?.hostname ?? '';
    case 'service':
      return `${data.Host?.hostname ?? ''}/${data.Service?.servicename ?? ''}`;
    case 'hostgroup':
      return data.Hostgroup?.name ?? '';
    case 'servicegroup':
      return data.Servicegroup?.name ?? '';
    case 'map':
      return data.Map?.name ?? '';
    case 'statuspage':
      return data.Statuspage?.name ?? '';
    case 'statuspagegroup':
      return data.Statuspagegroup?.name ?? '';
    default:
      return '';
  }
}

const longest = 50;

export const shortName = (type: string, data: ObjectNames): string =>
  shortenLabel(objectName(type, data), longest, true);

/** Along a line there is room for all but the names of status pages. */
export const lineName = (type: string, data: ObjectNames): string =>
  type.startsWith('statuspage') ? shortName(type, data) : objectName(type, data);

/** An object in care wears two icons in turn. */
export const isInCare = ({ data }: MapItemStatus): boolean =>
  data.isAcknowledged === true || data.isInDowntime === true;
