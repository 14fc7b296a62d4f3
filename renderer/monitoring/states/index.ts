export * from './handled';
export * from './object-kind';
export * from './state-icons.component';
export * from './state-look';
export * from './state-name.pipes';
export type { StatusRecord } from '../monitoring.records';
