export * from './bb-code';
export * from './content-links';
export * from './sanitise';
export * from './trust-as-html.pipe';
