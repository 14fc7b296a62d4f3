export * from './column-config';
export * from './columns-config-export-modal.component';
export * from './columns-config-import-modal.component';
