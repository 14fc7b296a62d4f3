export * from './used-by-page.component';
export * from './using-objects';
export type { UsingObject, UsingObjects } from './used-by.records';
