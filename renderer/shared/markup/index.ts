export * from './bb-code';
export * from './content-links';
export * from './linked-text.component';
export * from './sanitise';
export * from './trust-as-html.pipe';
