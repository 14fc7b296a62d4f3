export * from './secret-names';
export * from './secret.component';
