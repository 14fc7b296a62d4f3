import type { MassActionItem } from '../../../shared/mass-actions';
import type { CustomalertRow } from '../custom-alerts.records';

/** An alert as the modals list it. */
export const alertItem = ({ id, message, service, servicename }: CustomalertRow): MassActionItem => ({
  id,
  displayName: `${service.host.name} / ${servicename}: ${message}`,
});
