import type { ObjectKind, ObjectState } from '../../../monitoring/states';
import { priorityClasses } from '../../../shared/controls/priority/priorities';
import { valuesOf } from '../../../shared/records';
import type { AffectedObject, StatusEventPoint } from './operations-summary.records';

const marks = { success: '🟢', warning: '🟠', danger: '🔴', secondary: '⚪', other: '🔵' } as const;

const priorityOf = ({ hostpriority, servicepriority }: AffectedObject): number => hostpriority ?? servicepriority ?? 0;

/** The most important objects first; equal ones stay as the server has them. An id alone tells nobody anything. */
export const mostImportant = (objects: StatusEventPoint['statusDetails']): AffectedObject[] =>
  valuesOf(objects)
    .filter((object) => typeof object === 'object')
    .sort((one, other) => priorityOf(other) - priorityOf(one))
    .slice(0, 10);

function row(style: string, ...content: readonly (string | Node)[]): HTMLElement {
  const created = document.createElement('div');
  created.style.cssText = style;
  created.append(...content);
  return created;
}

const apart = 'display: flex; gap: 8px; justify-content: space-between';

function objectRow(kind: ObjectKind, object: AffectedObject): HTMLElement {
  const name = row('flex: 1', object.name);
  name.className = 'vtx-cut';
  const flame = document.createElement('i');
  const priority = priorityClasses[priorityOf(object) - 1];
  flame.className = `fa-solid fa-fire vtx-priority ${priority ?? ''}`;
  return row(apart, marks[kind.states[object.current_state]?.color ?? 'other'], name, flame);
}

/** What happened in one minute, and to whom. Names come from monitored machines: they are texts, never markup. */
export function eventTooltip(
  kind: ObjectKind,
  state: ObjectState,
  point: StatusEventPoint,
  time: string,
  translate: (text: string) => string,
): HTMLElement {
  const heading = row('font-weight: 700; text-align: end', state.name.toUpperCase());
  heading.className = state.name;
  const objects = mostImportant(point.statusDetails);
  const affected = translate(kind.name === 'host' ? 'Affected Hosts' : 'Affected Services');
  const limit = document.createElement('sub');
  limit.textContent = translate('limit 10');
  return row(
    'padding: 8px',
    heading,
    row(apart, `${translate('Time')}:`, row('', time)),
    row(apart, `${translate('Number of events')}:`, row('', String(point[2]))),
    ...(objects.length > 0
      ? [row('border-bottom: 1px solid var(--vtx-line); margin: 4px 0; padding-bottom: 4px', `${affected} `, limit)]
      : []),
    ...objects.map((object) => objectRow(kind, object)),
  );
}
