export * from './acknowledgement-icon.component';
export * from './details-panel.component';
export * from './downtime-icon.component';
export * from './hover-details.directive';
export * from './timeperiod-details-tooltip.component';
export * from './time-ranges.component';
