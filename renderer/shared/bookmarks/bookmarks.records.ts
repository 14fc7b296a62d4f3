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
