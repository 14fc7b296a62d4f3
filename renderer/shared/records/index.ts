export * from './object-types';
export * from './option';
export * from './server-records';
export * from './wire-dates';
