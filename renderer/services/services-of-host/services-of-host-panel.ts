// What other subsystems place: the services of one host, without a page around them.
export { HostsBrowserServicesListComponent } from './hosts-browser-services-list.component';
