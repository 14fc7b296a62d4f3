import type {
  ImportedFileRow,
  ImportedFileView,
} from '../../../../renderer/import/imported-files/imported-files.records';
import { FileAnswer, found, idOf, type Answers, type Call } from '../../rules/call';
import type { Collection } from '../../rules/collection';
import { formatTime } from '../../world/clock';
import type { Identified } from '../../world/records';
import type { World } from '../../world/world';
import { linesOf } from './importers-csv';

export interface ImportedFile extends Identified {
  filename: string;
  importer_id: number | null;
  user_id: number;
  container_id: number;
  /** Nothing where the file was lost. */
  content: string | undefined;
  created: number;
}

const path = 'import_module/imported_files';

export const filesOf = (call: Call): ImportedFile[] => call.collections.get<ImportedFile>(path).items;

const sizeOf = ({ content = '' }: ImportedFile): string =>
  content.length < 1024 ? `${content.length} Bytes` : `${(content.length / 1024).toFixed(1)} KB`;

const warehouse = `inventory;name;ip;remarks
W-1001;scanner-01;10.20.4.11;Gate 1
W-1002;scanner-02;10.20.4.12;Gate 2
W-1003;scale-01;10.20.4.40;"Goods in; calibrated in May"
`;

export const importedFiles = (world: World): Collection<ImportedFile, ImportedFileRow> => {
  const now = world.clock.now();
  const file = (id: number, filename: string, content: string | undefined, days: number): ImportedFile => ({
    id,
    filename,
    content,
    importer_id: 1,
    user_id: 1,
    container_id: 2,
    created: now - days * 86_400,
  });
  return {
    path,
    rows: 'importedfiles',
    model: 'ImportedFile',
    items: [
      file(1, 'warehouse-2026-11.csv', warehouse, 40),
      file(2, 'empty.csv', '', 12),
      { ...file(3, 'lost.csv', undefined, 300), importer_id: null },
    ],
    label: ({ filename }) => filename,
    fields: {
      'ImportedFiles.file_size': ({ content = '' }) => content.length,
      'ImportedFiles.created': ({ created }) => created,
    },
    row: (item, call) => {
      const user = world.users.find(({ id }) => id === item.user_id);
      const importers = call.collections.get<Identified & { name: string }>('import_module/importers').items;
      return {
        id: item.id,
        filename: item.filename,
        humanFilesize: sizeOf(item),
        importer: importers.find(({ id }) => id === item.importer_id) ?? null,
        full_name: user ? `${user.firstname} ${user.lastname}` : null,
        container: world.containerPath(item.container_id),
        created: formatTime(item.created, call.user.timezone),
        allowEdit: world.mayEdit(call.user, item.container_id),
      };
    },
  };
};

export const importedFileAnswers: Answers = {
  [`${path}/view`]: (call): ImportedFileView => {
    const { id, filename, content } = found(filesOf(call).find((file) => file.id === idOf(call)));
    return { importedfile: { id, filename }, filecontent: content === undefined ? false : linesOf(content) };
  },
  [`${path}/download`]: (call) => {
    const { filename, content } = found(filesOf(call).find((file) => file.id === idOf(call)));
    return new FileAnswer('text/csv; charset=utf-8', found(content), {
      'Content-Disposition': `attachment; filename="${filename}"`,
    });
  },
};
