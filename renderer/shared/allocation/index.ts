export * from './receivers';
export * from './receivers-fields.component';
