import type { Subject } from '../../router';
import { FileAnswer, isRecord, type Call } from '../../rules/call';
import { filteredRows } from '../../rules/list';
import { lookUp } from '../../rules/filter';

const columns: Record<string, Record<string, string>> = {
  hosts: {
    Host: 'Host.name',
    Address: 'Host.address',
    State: 'Hoststatus.humanState',
    Since: 'Hoststatus.last_state_change',
    Output: 'Hoststatus.output',
  },
  services: {
    Host: 'Service.hostname',
    Service: 'Service.servicename',
    State: 'Servicestatus.humanState',
    Since: 'Servicestatus.last_state_change',
    Output: 'Servicestatus.output',
  },
};

function tableOf(call: Call, path: 'hosts' | 'services'): string[][] {
  const wanted = columns[path] ?? {};
  const collection = call.collections.get(path);
  const isShown = collection.lists?.['index'] ?? ((): boolean => true);
  const rows = filteredRows(
    collection,
    collection.items.filter((item) => isShown(item, call)),
    call,
  );
  const cells = rows.map((row) =>
    Object.values(wanted).map((key) => String((isRecord(row) && lookUp(row, key)) || '')),
  );
  return [Object.keys(wanted), ...cells];
}

const attachment = (name: string): Record<string, string> => ({
  'Content-Disposition': `attachment; filename="${name}"`,
});

function csv(table: string[][], name: string): FileAnswer {
  const quote = (cell: string): string => `"${cell.replaceAll('"', '""')}"`;
  const text = table.map((row) => row.map(quote).join(';')).join('\r\n');
  return new FileAnswer('text/csv; charset=utf-8', `\uFEFF${text}\r\n`, attachment(`${name}.csv`));
}

/** A plain document with one line for each row, which every viewer opens. */
function pdf(table: string[][], name: string): FileAnswer {
  const perPage = 60;
  const pages = Math.ceil(table.length / perPage);
  const plainText = (text: string): string => text.replace(/[^\x20-\x7e]/g, '?').replace(/[\\()]/g, '\\$&');
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Count ${pages}/Kids[${Array.from({ length: pages }, (_, page) => `${4 + page * 2} 0 R`).join(' ')}]>>`,
    '<</Type/Font/Subtype/Type1/BaseFont/Courier>>',
  ];
  for (let page = 0; page < pages; page++) {
    const lines = table
      .slice(page * perPage, (page + 1) * perPage)
      .map((row) => plainText(row.join('  ')).slice(0, 130));
    const stream = `BT/F1 7 Tf 11 TL 30 800 Td ${lines.map((line) => `(${line})'`).join('\n')} ET`;
    objects.push(
      `<</Type/Page/Parent 2 0 R/MediaBox[0 0 595 842]/Resources<</Font<</F1 3 0 R>>>>/Contents ${5 + page * 2} 0 R>>`,
      `<</Length ${stream.length}>>stream\n${stream}\nendstream`,
    );
  }
  let text = '%PDF-1.4\n';
  const offsets = objects.map((object, place) => {
    const offset = text.length;
    text += `${place + 1} 0 obj${object}endobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  const end = `xref\n0 ${size}\n0000000000 65535 f \n${offsets.join('')}trailer<</Size ${size}/Root 1 0 R>>\nstartxref\n${text.length}\n%%EOF`;
  return new FileAnswer('application/pdf', text + end, attachment(`${name}.pdf`));
}

export const exports: Subject = {
  answers: () => ({
    'hosts/listToCsv': (call) => csv(tableOf(call, 'hosts'), 'hosts'),
    'hosts/listToPdf': (call) => pdf(tableOf(call, 'hosts'), 'hosts'),
    'services/listToCsv': (call) => csv(tableOf(call, 'services'), 'services'),
    'services/listToPdf': (call) => pdf(tableOf(call, 'services'), 'services'),
  }),
};
