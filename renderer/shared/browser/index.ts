export * from './animate-css.service';
export * from './local-storage.service';
