export * from './copy-field.component';
export * from './copy-to-clipboard.component';
export * from './object-uuid.component';
export * from './regex-helper-tooltip.component';
