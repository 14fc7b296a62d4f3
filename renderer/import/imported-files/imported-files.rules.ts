import { HttpErrorResponse } from '@angular/common/http';
import type { ListParameters } from '../../shared/lists';
import type { ImportedFileView } from './imported-files.records';

export const ImportedFileListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'ImportedFiles.filename',
  page: 1,
  direction: 'asc',
  'filter[ImportedFiles.filename]': '',
});

/** What there is to see: also a refusal can say how it stands with the file. */
export function contentOf(
  answer: ImportedFileView | undefined,
  failure: unknown,
): 'empty' | 'lines' | 'unreadable' | undefined {
  const body = failure instanceof HttpErrorResponse ? (failure.error as Partial<ImportedFileView> | null) : answer;
  const content = body?.filecontent;
  if (content === false) return 'unreadable';
  if (!Array.isArray(content)) return undefined;
  return content.length > 0 ? 'lines' : 'empty';
}
