import type { ListParameters } from '../shared/lists';
import { valuesOf } from '../shared/records';
import type { MapForm, RotationEditAnswer, RotationRecord, RotationRow } from './maps.records';

const listParameters = (model: string, filters: readonly string[]): ListParameters => ({
  angular: true,
  scroll: false,
  sort: `${model}.name`,
  page: 1,
  direction: 'asc',
  ...Object.fromEntries(filters.map((name) => [`filter[${model}.${name}]`, ''])),
});

export const MapListParams = () => listParameters('Maps', ['name', 'title']);
export const RotationListParams = () => listParameters('Rotations', ['name', 'interval']);

/** Until a first answer is there, in milliseconds: a wall's computer may start before its server does. */
export const retryDelay = 10_000;

/** Names the queue of all that is done with a map. */
export const savesOf = (mapId: number): string => `map ${mapId}`;

export const freshMap = (): MapForm => ({
  name: '',
  title: '',
  refresh_interval: 90,
  containers: { _ids: [] },
  satellites: { _ids: [] },
});

export const freshRotation = (): RotationRecord => ({ name: '', interval: 90, container_id: [], Map: [] });

/** Answers tell intervals in milliseconds, forms and saves in seconds. */
export const inSeconds = (milliseconds: number | string): number => Math.trunc(Number(milliseconds)) / 1000;

export const rotationRecord = ({ rotation }: RotationEditAnswer, containers: readonly number[]): RotationRecord => ({
  name: rotation.name,
  interval: Number.parseInt(String(rotation.interval), 10),
  container_id: [...containers],
  Map: valuesOf(rotation.maps).map(({ id }) => Number.parseInt(String(id), 10)),
});

/** A rotation shows its maps in the chosen order, and a select keeps what is chosen in the order of its options. */
export const chosenFirst = <Option extends { key: unknown }>(options: readonly Option[], chosen: readonly number[]) => {
  const place = ({ key }: Option): number => {
    const index = chosen.indexOf(Number(key));
    return index < 0 ? chosen.length : index;
  };
  return [...options].sort((one, other) => place(one) - place(other));
};

/** The page that shows a rotation, beginning with its first map; nothing for one without maps. */
export const rotationAddress = ({ ids, first_id, interval }: RotationRow, fullScreen: boolean): string =>
  ids ? `/map_module/mapeditors/view/${first_id}/${fullScreen}/${ids}/${interval}` : '';
