import type { ListAnswer } from '../../shared/lists/lists.records';

/** A file that somebody uploaded for an import. */
export interface ImportedFileRow {
  id: number;
  filename: string;
  importer?: { name: string } | null;
  /** Who uploaded it. */
  full_name: string | null;
  container: string | null;
  humanFilesize: string;
  created: string;
  allowEdit: boolean;
}

export interface ImportedFileListAnswer extends ListAnswer {
  importedfiles: ImportedFileRow[];
}

export interface ImportedFileView {
  importedfile: { id: number; filename: string };
  /** The file's lines; false when the server can't read it. */
  filecontent: readonly string[] | false;
}
