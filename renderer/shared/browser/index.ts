export * from './animate-css.service';
export * from './local-storage.service';
export * from './random-uuid';
