export * from './container-icons';
export * from './containers.service';
