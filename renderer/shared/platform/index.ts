export * from './animate-css.service';
export * from './file-saver';
export * from './local-storage.service';
export * from './random-uuid';
export * from './restless-timeout';
