export * from './changelog-list';
export * from './changelog-page.component';
export * from './changelog.records';
export * from './changelog.rules';
export * from './object-changes';
