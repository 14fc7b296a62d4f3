import { lastValueFrom, of } from 'rxjs';
import { expect, it } from 'vitest';
import type { ListAnswer } from './lists.records';
import { everyRow } from './paging';

const scrolled = (page: number, hasNextPage: boolean): ListAnswer => ({
  scroll: { page, current: page, hasNextPage, hasPrevPage: page > 1 },
});
const numbered = (page: number, nextPage: boolean): ListAnswer => ({
  paging: { page, pageCount: 3, count: 60, nextPage, prevPage: page > 1 },
});

it.each<[string, (page: number) => ListAnswer, number[]]>([
  ['that scrolls', (page) => scrolled(page, page < 3), [1, 2, 3]],
  ['with numbered pages', (page) => numbered(page, page < 3), [1, 2, 3]],
  ['without pages', () => ({}), [1]],
  ['that always gives its first page', () => numbered(1, true), [1, 2]],
])('asks a list %s for all it has, and not for ever', async (_, answer, asked) => {
  const load = ({ page = 1 }) => of({ ...answer(Number(page)), asked: Number(page) });
  const rows = everyRow(load, { 'filter[Satellites.name]': '' }, (page) => [page.asked]);
  expect(await lastValueFrom(rows)).toEqual(asked);
});
