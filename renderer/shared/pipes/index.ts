export * from './filter.pipe';
export * from './highlight-search.pipe';
export * from './local-number.pipe';
