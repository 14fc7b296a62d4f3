export * from './object-types';
export * from './server-records';
export * from './wire-dates';
