/** A status list of 17 columns, as the operators' main list has them. */
export interface BenchmarkRow {
  id: number;
  state: number;
  hard: boolean;
  acknowledged: boolean;
  downtime: boolean;
  notifications: boolean;
  priority: number;
  name: string;
  description: string;
  address: string;
  changed: string;
  checked: string;
  output: string;
  instance: string;
  summary: [number, number, number, number];
  notes: string;
  type: string;
}

export function benchmarkRows(count: number, first = 0): BenchmarkRow[] {
  return Array.from({ length: count }, (_, index) => {
    const id = first + index + 1;
    return {
      id,
      state: id % 17 === 0 ? 1 : 0,
      hard: id % 5 !== 0,
      acknowledged: id % 20 === 0,
      downtime: id % 25 === 0,
      notifications: id % 9 !== 0,
      priority: 1 + (id % 5),
      name: `host-${id}.example`,
      description: `Server number ${id} in the cellar`,
      address: `10.0.${id >> 8}.${id & 255}`,
      changed: '12:04:11 - 28.12.2026',
      checked: '09:11:54 - 30.12.2026',
      output: `PING OK - Packet loss = 0%, RTA = ${id % 40}.3 ms`,
      instance: 'Master',
      summary: [12, id % 3, id % 2, 0],
      notes: 'Ask the night shift before a restart',
      type: 'Generic host',
    };
  });
}

/** The same list after a minute: a tenth of the rows has news. */
export const refreshed = (rows: readonly BenchmarkRow[]): BenchmarkRow[] =>
  rows.map((row, index) => ({
    ...row,
    checked: index % 10 === 0 ? '09:12:54 - 30.12.2026' : row.checked,
    state: index % 10 === 0 ? 1 - row.state : row.state,
  }));
