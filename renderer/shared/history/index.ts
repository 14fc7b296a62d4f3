export * from './back-button.directive';
export * from './history.service';
export * from './title.service';
export * from './when-query-changes';
