import type { GraphSettings } from '../autoreports.records';
import type { LineChange } from './report-lines';

/** The options by the names that their inputs bear. */
const options: Readonly<Record<string, keyof LineChange>> = {
  percent: 'percent',
  minute: 'minute',
  alias: 'alias',
  graph: 'graph',
  outage: 'outage',
  failures: 'allfailures',
  failure: 'allfailures',
};

export interface InputChange {
  kind: 'host' | 'service';
  id: number;
  change: LineChange;
}

type Input = Pick<HTMLInputElement, 'name' | 'type' | 'value' | 'checked'>;

/** What an input of the table says, from its name: "host_percent_17", "graph_settings_service_4". */
export function changeOf({ name, type, value, checked }: Input): InputChange | undefined {
  const graph = /^graph_settings_service_(\d+)$/.exec(name);
  if (graph) return { kind: 'service', id: Number(graph[1]), change: { graphSettings: value as GraphSettings } };
  const [, kind, word = '', id] = /^(host|service)_([a-z]+)_(\d+)$/.exec(name) ?? [];
  const option = options[word];
  if (!option) return undefined;
  const change = { [option]: type === 'checkbox' ? Number(checked) : value };
  return { kind: kind as 'host' | 'service', id: Number(id), change };
}
