export * from './back-button.directive';
export * from './history.service';
export * from './is-shown';
export * from './title.service';
export * from './when-query-changes';
