import {
  acknowledgeService,
  customServiceNotification,
  rescheduleService,
  serviceCheckResult,
  serviceDowntime,
  serviceFlapDetection,
  serviceNotifications,
} from '..';
import { marker } from '../../shared/translation/marker';
import { objectActions } from './object-actions';

export const serviceActions = objectActions({
  resetCheckTime: {
    direct: { title: marker('Reschedule') },
    reloads: true,
    record: ({ target, satelliteId }) => rescheduleService(target, satelliteId),
  },
  maintenance: {
    modal: 'serviceMaintenanceModal',
    record: ({ target, record }) => serviceDowntime(target, record.username),
  },
  acknowledge: {
    modal: 'serviceAcknowledgeModal',
    reloads: true,
    record: ({ target, record }) => acknowledgeService(target, record.username),
  },
  checkResult: {
    modal: 'serviceProcessCheckresultModal',
    record: ({ target, object }) => serviceCheckResult(target, object.max_check_attempts),
  },
  flapDetection: (isOn) => ({
    modal: isOn ? 'hostEnableFlapdetectionModal' : 'hostDisableFlapdetectionModal',
    record: ({ target }) => serviceFlapDetection(target, isOn),
  }),
  notifications: (isOn) => ({
    direct: { title: isOn ? marker('Enable Notifications') : marker('Disable Notifications') },
    reloads: true,
    record: ({ target }) => serviceNotifications(target, isOn),
  }),
  customNotification: {
    modal: 'hostSendCustomNotificationModal',
    record: ({ target, record }) => customServiceNotification(target, record.username),
  },
  labels: {
    acknowledge: marker('Acknowledge service status'),
    customNotification: marker('Send custom service notification '),
  },
});
