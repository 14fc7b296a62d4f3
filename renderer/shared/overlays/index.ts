export * from './hover-overlay';
export * from './modal.component';
export * from './modal.service';
export * from './popover.directive';
export * from './provide-overlays';
export * from './tooltip.directive';
