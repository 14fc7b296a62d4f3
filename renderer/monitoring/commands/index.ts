export * from './after-core';
export * from './all-command-modals.component';
export * from './command-modals.component';
export * from './command-records';
export * from './command-sender.service';
export * from './external-command';
export * from './external-commands.service';
export * from './prepared-commands';
