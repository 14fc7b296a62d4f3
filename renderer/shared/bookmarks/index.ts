export * from './bookmarks.service';
export * from './filter-bookmark.component';
