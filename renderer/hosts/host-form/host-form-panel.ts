/** The form of a host, lent to modules whose objects are hosts of their own. */
export { HostFormComponent } from './host-form.component';
export { hostVariant, type HostVariant } from './host-variant';
