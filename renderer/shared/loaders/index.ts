export * from './loaders.component';
export * from './skeleton.component';
export * from './form-loader.component';
export * from './loaded';
export * from './loaded.directive';
