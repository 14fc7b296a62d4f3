export * from './delete-all-modal.component';
export * from './disable-modal.component';
export * from './enable-modal.component';
export * from './item-run';
export * from './mass-action';
export { refusalText } from './refusal-text';
export * from './run-items.component';
export * from './run-progress.component';
