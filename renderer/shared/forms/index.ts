export * from './alert.component';
export type { AlertIcon } from './alert-icon';
export * from './field-errors';
export * from './form-error.directive';
export * from './form-errors.directive';
export * from './form-feedback.component';
export * from './required-icon.component';
export * from './true-false-value.directive';
