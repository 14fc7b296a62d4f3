import { marker } from '../../../shared/translation/marker';
import type { ResultGroups } from './sla-widget.records';

/** What an agreement says of a host or service; the colours are the reports'. */
export const results: readonly { group: keyof ResultGroups; label: string; icon: string; colour: string }[] = [
  { group: 'failed', label: marker('Failed // an agreement'), icon: 'fa-solid fa-circle-xmark', colour: 'danger' },
  { group: 'warning', label: marker('Warning'), icon: 'fa-solid fa-triangle-exclamation', colour: 'warning' },
  { group: 'passed', label: marker('Passed'), icon: 'fa-solid fa-circle-check', colour: 'success' },
  { group: 'not_calculated', label: marker('Not calculated'), icon: 'fa-solid fa-circle-question', colour: 'primary' },
];
