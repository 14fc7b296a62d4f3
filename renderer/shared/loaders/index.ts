export * from './loaders.component';
export * from './skeleton.component';
export * from './form-loader.component';
