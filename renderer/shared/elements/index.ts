export * from './apikey-doc-modal.component';
export * from './badge-outline.component';
export * from './iframe.component';
export * from './not-used-by-object.component';
export * from './query-handler-checker.component';
export * from './steps.component';
export * from './ui-blocker.component';
export * from './icon-classes';
