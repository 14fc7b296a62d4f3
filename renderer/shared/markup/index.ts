export * from './bb-code';
export * from './content-links';
export * from './htmlspecialchars.pipe';
export * from './linked-text.component';
export * from './sanitise';
export * from './trust-as-html.pipe';
