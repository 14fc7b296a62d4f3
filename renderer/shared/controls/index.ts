export * from './debounce.directive';
export * from './fake-select.component';
export * from './select/multi-select.component';
export * from './select/multi-select-optgroup.component';
export type { OptionGroup, SelectOption } from './select/options';
export * from './select/select.component';
export type { SelectChange } from './select/select-control';
export * from './select/select-optgroup.component';
export * from './tags.component';
