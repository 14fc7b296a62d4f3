import { ContainerTypesEnum } from '../records';

/** Of the containers that others can lie in. */
const icons: Partial<Record<ContainerTypesEnum, string>> = {
  [ContainerTypesEnum.CT_GLOBAL]: 'fa-solid fa-globe',
  [ContainerTypesEnum.CT_TENANT]: 'fa-solid fa-house',
  [ContainerTypesEnum.CT_LOCATION]: 'fa-solid fa-location-arrow',
  [ContainerTypesEnum.CT_NODE]: 'fa-solid fa-link',
};

export const containerIcon = (type: ContainerTypesEnum): string => icons[type] ?? '';
