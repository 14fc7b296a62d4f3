import type { BenchmarkRow } from './benchmark-rows';

const states = ['btn-success', 'btn-danger'];

function element(name: string, attributes: Record<string, string> = {}, ...content: (Node | string)[]): HTMLElement {
  const made = document.createElement(name);
  for (const [key, value] of Object.entries(attributes)) made.setAttribute(key, value);
  made.append(...content);
  return made;
}

const icon = (name: string): HTMLElement => element('i', { class: `fa-solid fa-${name}` });

/** The yardstick: the same list as a plain table, made with DOM calls, updating only the cells that have news. */
export class TableByHand {
  private readonly body = element('tbody');
  private rows: BenchmarkRow[] = [];

  constructor(host: HTMLElement) {
    host.append(element('table', { class: 'table' }, this.body));
  }

  show(rows: BenchmarkRow[]): void {
    this.rows = rows;
    this.body.replaceChildren(...rows.map((row) => this.line(row)));
  }

  refresh(rows: BenchmarkRow[]): void {
    rows.forEach((row, index) => {
      const old = this.rows[index]!;
      const line = this.body.children[index]!;
      if (old.state !== row.state) line.children[1]!.replaceChildren(this.dot(row));
      if (old.checked !== row.checked) line.children[12]!.textContent = row.checked;
    });
    this.rows = rows;
  }

  private dot(row: BenchmarkRow): HTMLElement {
    const soft = row.hard ? '' : ' opacity-50';
    return element('a', { class: `btn status-circle ${states[row.state]}${soft}`, title: row.state ? 'down' : 'up' });
  }

  private line(row: BenchmarkRow): HTMLElement {
    const box = element('input', { type: 'checkbox', class: 'form-check-input' });
    const menu = element('button', { class: 'btn btn-sm btn-ghost' }, icon('ellipsis-vertical'));
    for (const control of [box, menu]) control.addEventListener('click', () => this.rows.indexOf(row));
    const counts = row.summary.map((count, state) =>
      element('a', { href: `#/services/index?id=${row.id}&servicestate=${state}` }, String(count)),
    );
    const cells: (Node | string)[][] = [
      [box],
      [this.dot(row)],
      [row.acknowledged ? icon('user') : ''],
      [row.downtime ? icon('power-off') : ''],
      [icon(row.notifications ? 'envelope' : 'envelope-open')],
      [],
      [],
      [icon('fire')],
      [element('a', { href: `#/hosts/browser/${row.id}` }, row.name)],
      [row.description],
      [row.address],
      [row.changed],
      [row.checked],
      [row.output],
      [row.instance],
      counts,
      [row.notes],
      [row.type],
      [menu],
    ];
    return element('tr', {}, ...cells.map((content) => element('td', {}, ...content)));
  }
}
