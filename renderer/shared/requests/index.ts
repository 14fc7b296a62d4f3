export * from './controller-requests';
export * from './newest-request';
export * from './proxy-path';
export * from './query-parameters';
export * from './request-context';
export * from './server-path';
export * from './server-requests';
export * from './write-result';
