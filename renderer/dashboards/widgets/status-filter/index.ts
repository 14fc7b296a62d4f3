export * from './filtered-widget.service';
export * from './settings-record';
export * from './widget-filter';
export * from './widget-filter.component';
export * from './widget-filters';
