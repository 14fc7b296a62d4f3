import { expect, it } from 'vitest';
import { openScreen } from '../../testing/screen';
import { ImportedFilesViewComponent } from './imported-files-view.component';

const path = '/import_module/imported_files/view/3.json';
const importedfile = { id: 3, filename: '../../hosts.csv' };

it.each([
  ['a lost one', { importedfile, filecontent: false }, 200, "Can't read imported csv file", true],
  ['an empty one', { importedfile, filecontent: [] }, 200, 'File Content is not available in imported file', true],
  ['one that is refused with a reason', { filecontent: false }, 500, "Can't read imported csv file", false],
  ['one that did not come', {}, 500, 'The data could not be loaded.', false],
])('tells what is the matter with a file: %s', async (_case, answer, status, text, offersDownload) => {
  const screen = await openScreen(ImportedFilesViewComponent, {
    inputs: { id: '3' },
    permissions: ['importmodule.ImportedFiles.download'],
  });
  await screen.answer(path, answer, status);
  expect(screen.text()).toContain(text);
  expect(screen.text().includes('Download')).toBe(offersDownload);
});
