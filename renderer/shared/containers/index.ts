export * from './containers.service';
