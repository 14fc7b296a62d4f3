// What other subsystems place: the chart of a service's metrics.
export { ServicesBrowserChartComponent } from './services-browser-chart.component';
