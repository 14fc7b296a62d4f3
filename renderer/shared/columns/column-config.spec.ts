import { columnConfigText, columnsFrom, readColumnConfig } from './column-config';

const notForThisTable = { error: 'Column config is not for this table' };
const notReadable = { error: 'Unable to import config' };

it.each<[string, object]>([
  [columnConfigText('HostsIndexColumns', [true, false]), { value: [true, false] }],
  [columnConfigText('ServicesIndexColumns', [true]), notForThisTable],
  ['{}', notForThisTable],
  ['5', notForThisTable],
  ['{"key": "HostsIndexColumns", "value": "all"}', notReadable],
  ['null', notReadable],
  ['columns', notReadable],
])('reads %s', (text, result) => expect(readColumnConfig(text, 'HostsIndexColumns')).toEqual(result));

it('brings imported columns to the number and type that the table has', () => {
  const defaults = [true, false, true];
  expect(columnsFrom([0, 'yes'], defaults)).toEqual([false, true, true]);
  expect(columnsFrom([false, false, false, true, true], defaults)).toEqual([false, false, false]);
});
