export * from './summary-facts';
export * from './summary-facts.component';
export type * from './state-summary.records';
