import { crc32 } from 'node:zlib';
import { FileAnswer } from './call';

const attachment = (name: string): Record<string, string> => ({
  'Content-Disposition': `attachment; filename="${name}"`,
});

/** A table that spreadsheets open. */
export function csv(table: string[][], name: string): FileAnswer {
  const quote = (cell: string): string => `"${cell.replaceAll('"', '""')}"`;
  const text = table.map((row) => row.map(quote).join(';')).join('\r\n');
  return new FileAnswer('text/csv; charset=utf-8', `\uFEFF${text}\r\n`, attachment(`${name}.csv`));
}

/** A plain document with one line for each row, which every viewer opens. */
export function pdf(table: string[][], name: string): FileAnswer {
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

/** Files packed into one, as they are. */
export function zip(files: readonly { name: string; content: string | Buffer }[], name: string): FileAnswer {
  const parts: Buffer[] = [];
  const directory: Buffer[] = [];
  let offset = 0;
  for (const file of files) {
    const title = Buffer.from(file.name);
    const content = Buffer.from(file.content);
    // Version, flags, method, time and date, then what is inside
    const facts = Buffer.alloc(26);
    facts.writeUInt16LE(20, 0);
    facts.writeUInt16LE(0x5a21, 8);
    facts.writeUInt32LE(crc32(content), 10);
    facts.writeUInt32LE(content.length, 14);
    facts.writeUInt32LE(content.length, 18);
    facts.writeUInt16LE(title.length, 22);
    const place = Buffer.alloc(14);
    place.writeUInt32LE(offset, 10);
    const part = Buffer.concat([Buffer.from('PK\x03\x04'), facts, title, content]);
    directory.push(Buffer.from('PK\x01\x02\x14\x00'), facts, place, title);
    parts.push(part);
    offset += part.length;
  }
  const end = Buffer.alloc(18);
  end.writeUInt16LE(files.length, 4);
  end.writeUInt16LE(files.length, 6);
  end.writeUInt32LE(Buffer.concat(directory).length, 8);
  end.writeUInt32LE(offset, 12);
  return new FileAnswer(
    'application/zip',
    Buffer.concat([...parts, ...directory, Buffer.from('PK\x05\x06'), end]),
    attachment(`${name}.zip`),
  );
}

/** The file in a form that was sent whole, as the text of its bytes. */
export function sentFile(raw: string): { name: string; type: string; content: Buffer } | undefined {
  const match = /filename="([^"\\/]+)"\r\nContent-Type: ([^\r\n]+)\r\n\r\n/.exec(raw);
  if (!match) return undefined;
  const [head, name = '', type = ''] = match;
  const start = match.index + head.length;
  const end = raw.indexOf(`\r\n${raw.slice(0, raw.indexOf('\r\n'))}`, start);
  return { name, type, content: Buffer.from(raw.slice(start, end), 'latin1') };
}
