import {
  acknowledgeHost,
  customHostNotification,
  hostCheckResult,
  hostDowntime,
  hostFlapDetection,
  hostNotifications,
  rescheduleHost,
} from '..';
import { marker } from '../../shared/translation/marker';
import { objectActions } from './object-actions';

export const hostActions = objectActions({
  resetCheckTime: {
    modal: 'serviceResetChecktimeModal',
    record: ({ target, satelliteId }) => rescheduleHost(target, satelliteId),
  },
  maintenance: {
    modal: 'hostMaintenanceModal',
    record: ({ target, record }) => hostDowntime(target, record.username),
  },
  acknowledge: {
    modal: 'hostAcknowledgeModal',
    record: ({ target, record }) => acknowledgeHost(target, record.username),
  },
  checkResult: {
    modal: 'hostProcessCheckresultModal',
    record: ({ target, object }) => hostCheckResult(target, object.max_check_attempts),
  },
  flapDetection: (isOn) => ({
    modal: isOn ? 'hostEnableFlapdetectionModal' : 'hostDisableFlapdetectionModal',
    record: ({ target }) => hostFlapDetection(target, isOn),
  }),
  notifications: (isOn) => ({
    modal: isOn ? 'hostEnableNotificationsModal' : 'hostDisableNotificationsModal',
    record: ({ target }) => hostNotifications(target, isOn),
  }),
  customNotification: {
    modal: 'hostSendCustomNotificationModal',
    record: ({ target, record }) => customHostNotification(target, record.username),
  },
  labels: {
    acknowledge: marker('Acknowledge host status'),
    customNotification: marker('Send custom host notification '),
  },
});
