/** The list screen that a bookmark belongs to. `plugin` is the server's module, empty for core screens. */
export interface ScreenKey {
  plugin: string;
  controller: string;
  action: string;
}

export interface IdList {
  _ids: number[];
}

export interface StoredAllocation {
  id: number;
  container_id: number;
  allowEdit: boolean;
  users: IdList;
  usergroups: IdList;
}

export interface Bookmark extends ScreenKey {
  id: number;
  name: string;
  favorite: boolean;
  filter: unknown;
  /** Only the owner may change, share, allocate and delete it. */
  ownership: boolean;
  filter_bookmark_allocation?: StoredAllocation;
}

export type NewBookmark = Omit<Bookmark, 'id' | 'ownership' | 'filter_bookmark_allocation'>;

/** A bookmark's hand-over to other users and user roles, as the modal edits it. */
export interface Allocation {
  id?: number;
  container_id: number;
  allowEdit?: boolean;
  filter_bookmark_id: number;
  name: string;
  users: IdList;
  usergroups: IdList;
}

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
