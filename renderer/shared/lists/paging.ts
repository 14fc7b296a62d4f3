import { EMPTY, expand, type Observable, reduce } from 'rxjs';
import { type ListOrRecord, valuesOf } from '../records';
import type { QueryParameters } from '../requests';
import type { ListAnswer, Paging } from './lists.records';

export interface PageChange {
  page: number;
  scroll: boolean;
}

const windowSize = 5;
const halfWidth = 2;

/** At most five page numbers, the current one in their middle where there is room. */
export function offeredPages({ page, pageCount }: Pick<Paging, 'page' | 'pageCount'>): number[] {
  let first = page - halfWidth;
  if (page > pageCount - halfWidth) first = pageCount - windowSize + 1;
  if (page <= halfWidth || pageCount <= windowSize) first = 1;
  return Array.from({ length: Math.min(windowSize, pageCount) }, (_, index) => first + index);
}

/** What a list that turns its pages by itself shows next: after the last page the first. */
export const pageAfter = ({ scroll }: ListAnswer = {}): number => (scroll?.hasNextPage ? scroll.page + 1 : 1);

/** Whoever goes on before the next page has come may pass the last one: only an answer tells which that is. */
export const isBeyond = (page: number, { scroll }: ListAnswer = {}): boolean =>
  scroll !== undefined && page > scroll.page + 1;

/**
 * The rows of all pages, which the server gives one after the other. For a select whose options are a list's rows: what is on a
 * later page could not be chosen.
 */
export const everyRow = <Answer extends ListAnswer, Row>(
  load: (parameters: QueryParameters) => Observable<Answer>,
  parameters: QueryParameters,
  rowsOf: (answer: Answer) => ListOrRecord<Row>,
): Observable<Row[]> =>
  load(parameters).pipe(
    expand(({ scroll, paging }, index) => {
      const page = index + 1;
      const goesOn = scroll?.hasNextPage ?? paging?.nextPage;
      // A server that always gives the first page would be asked for ever
      return goesOn && (scroll ?? paging)?.page === page ? load({ ...parameters, page: page + 1 }) : EMPTY;
    }),
    reduce((rows, answer) => [...rows, ...valuesOf(rowsOf(answer))], [] as Row[]),
  );
