export * from './noty.service';
export * from './toast';
export * from './toasts.component';
