export * from './details-toast.component';
export * from './hover-overlay';
export * from './modal.component';
export * from './modal.service';
export * from './popover.directive';
export * from './provide-overlays';
export * from './toast-details';
export * from './tooltip.directive';
