import type { Bookmark, Allocation } from './bookmarks.records';

export const emptyAllocation = (bookmarkId: number, name: string): Allocation => ({
  container_id: 0,
  filter_bookmark_id: bookmarkId,
  name,
  users: { _ids: [] },
  usergroups: { _ids: [] },
});

export function allocationOf(bookmark: Bookmark): Allocation {
  const empty = emptyAllocation(bookmark.id, bookmark.name);
  const stored = bookmark.filter_bookmark_allocation;
  if (!stored?.id) return empty;
  const { id, container_id, allowEdit, users, usergroups } = stored;
  return { ...empty, id, container_id, allowEdit, users, usergroups };
}
