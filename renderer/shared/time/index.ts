export * from './timezone.service';
