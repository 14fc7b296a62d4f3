export * from './server-clock';
export * from './timezone.service';
