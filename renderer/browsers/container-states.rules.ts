import type { ObjectKind, ObjectState } from '../monitoring/states';
import { marker } from '../shared/translation/marker';
import type { StatusCount } from './browsers.service';

/** One state of a container's hosts or services: how many are in it, and where they are listed. */
export interface StateFigure {
  readonly state: ObjectState;
  /** Undefined without an answer: nobody knows, which is no zero. */
  readonly count: number | undefined;
  /** Of all of them, in percent. */
  readonly share: number;
  readonly address: string;
  /** Problems that nobody takes care of; a good state has none. */
  readonly unhandled: number | undefined;
  readonly unhandledAddress: string;
}

export function figuresOf(kind: ObjectKind, containerId: number, counts: StatusCount | undefined): StateFigure[] {
  const numbers = counts?.[`${kind.name}statusCount`];
  const open = counts?.[kind.name === 'host' ? 'unhandledHosts' : 'unhandledServices'];
  return kind.states.map((state) => {
    const address = `${kind.routes.index}?${kind.name}state=${state.value}&BrowserContainerId=${containerId}`;
    return {
      state,
      count: numbers && (numbers[state.value] ?? 0),
      share: counts?.[`${kind.name}statusCountPercentage`]?.[state.value] ?? 0,
      address,
      unhandled: state.value > 0 ? open && (open[state.value] ?? 0) : undefined,
      unhandledAddress: `${address}&unhandled=true`,
    };
  });
}

export type ContainerMood = 'none' | 'ok' | 'warning' | 'critical' | 'unknown';

export interface Finding {
  readonly text: string;
  readonly mood: ContainerMood;
  readonly icon: string;
}

/** What the worst states of a container mean, in words. Two can be true at once. */
export function findingsOf({ cumulativeHoststatus: host, cumulativeServicestatus: service }: StatusCount): Finding[] {
  const findings: [boolean, Finding][] = [
    [host === -1, { text: marker('No hosts detected'), mood: 'none', icon: 'fa-solid fa-info' }],
    [
      host === 0 && (service === 0 || service === -1),
      { text: marker('No problems detected'), mood: 'ok', icon: 'fa-solid fa-check' },
    ],
    [
      host === 0 && service === 1,
      { text: marker('Warnings detected'), mood: 'warning', icon: 'fa-solid fa-triangle-exclamation' },
    ],
    [
      (host === 1 && service !== 3) || (host < 2 && service === 2),
      { text: marker('Problems detected'), mood: 'critical', icon: 'fa-solid fa-exclamation' },
    ],
    [
      host === 2 || service === 3,
      { text: marker('Undetermined problems'), mood: 'unknown', icon: 'fa-solid fa-question' },
    ],
  ];
  return findings.filter(([isTrue]) => isTrue).map(([, finding]) => finding);
}

/** The colour from afar: a single unknown service must not hide that others are down. */
export function moodOf(counts: StatusCount): ContainerMood {
  if (counts.hoststatusCount[1] || counts.servicestatusCount[2]) return 'critical';
  return findingsOf(counts).at(-1)?.mood ?? 'none';
}
