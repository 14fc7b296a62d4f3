export * from './loaders.component';
export * from './skeleton.component';
