export * from './page-returns';
export * from './page-timer';
export * from './server-clock';
export * from './time-ages.service';
export * from './time-zones';
export * from './timezone.service';
