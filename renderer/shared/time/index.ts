export * from './page-timer';
export * from './server-clock';
export * from './timezone.service';
