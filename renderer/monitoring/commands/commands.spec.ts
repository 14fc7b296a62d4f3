import { describe, expect, it } from 'vitest';
import * as records from './command-records';
import * as modals from './command-modals';
import { toDateText } from '../downtimes/downtimes-defaults.service';

const host = { hostUuid: 'host-uuid', name: 'web' };
const service = { ...host, serviceUuid: 'service-uuid' };
const both = { hostUuid: 'host-uuid', serviceUuid: 'service-uuid' };

describe('the records of commands', () => {
  it.each([
    [
      records.rescheduleHost(host, '4'),
      { command: 'rescheduleHost', hostUuid: 'host-uuid', type: 'hostOnly', satelliteId: 4 },
    ],
    [records.rescheduleService(service), { command: 'rescheduleService', ...both, satelliteId: 0 }],
    [
      records.rescheduleServiceAlone('service-uuid'),
      { command: 'rescheduleService', serviceUuid: 'service-uuid', type: '', satelliteId: 0 },
    ],
    [
      records.hostDowntime(host, 'Ada'),
      {
        command: 'submitHostDowntime',
        hostUuid: 'host-uuid',
        start: 0,
        end: 0,
        author: 'Ada',
        comment: '',
        downtimetype: '',
      },
    ],
    [
      records.serviceDowntime(service, 'Ada'),
      { command: 'submitServiceDowntime', ...both, start: 0, end: 0, author: 'Ada', comment: '' },
    ],
    [
      records.acknowledgeHost(host, 'Ada'),
      {
        command: 'submitHoststateAck',
        hostUuid: 'host-uuid',
        hostAckType: 'hostOnly',
        author: 'Ada',
        comment: '',
        notify: true,
        sticky: 0,
      },
    ],
    [
      records.acknowledgeService(service, 'Ada'),
      { command: 'submitServicestateAck', ...both, author: 'Ada', comment: '', notify: false, sticky: 0 },
    ],
    [
      records.hostCheckResult(host, '3'),
      {
        command: 'commitPassiveResult',
        hostUuid: 'host-uuid',
        maxCheckAttempts: 3,
        status_code: 0,
        plugin_output: '',
        long_output: '',
        forceHardstate: false,
      },
    ],
    [
      records.serviceCheckResult(service, 3),
      {
        command: 'commitPassiveServiceResult',
        ...both,
        maxCheckAttempts: 3,
        status_code: 0,
        plugin_output: '',
        long_output: '',
        forceHardstate: false,
      },
    ],
    [
      records.customHostNotification(host, 'Ada'),
      { command: 'sendCustomHostNotification', hostUuid: 'host-uuid', options: 0, comment: '', author: 'Ada' },
    ],
    [
      records.customServiceNotification(service, 'Ada'),
      { command: 'sendCustomServiceNotification', ...both, options: 0, comment: '', author: 'Ada' },
    ],
    [
      records.hostFlapDetection(host, true),
      { command: 'enableOrDisableHostFlapdetection', hostUuid: 'host-uuid', condition: 1 },
    ],
    [
      records.serviceFlapDetection(service, false),
      { command: 'enableOrDisableServiceFlapdetection', ...both, condition: 0 },
    ],
    [
      records.hostNotifications(host, false),
      { command: 'submitDisableHostNotifications', hostUuid: 'host-uuid', type: 'hostOnly' },
    ],
    [records.serviceNotifications(service, true), { command: 'submitEnableServiceNotifications', ...both }],
  ])('$command', (record, expected) => expect(record).toEqual(expected));
});

describe('what a form enters into the records', () => {
  it.each([
    [
      modals.acknowledgeHostModal.complete({
        method: 'hostAndServices',
        comment: 'On it',
        sticky: true,
        notify: false,
      }),
      { hostAckType: 'hostAndServices', comment: 'On it', sticky: 2, notify: false },
    ],
    [
      modals.acknowledgeServiceModal.complete({ method: 'hostOnly', comment: 'On it', sticky: false, notify: true }),
      { comment: 'On it', sticky: 0, notify: true },
    ],
    [
      modals.customNotificationModal.complete({ comment: 'Test', force: true, broadcast: true }),
      { comment: 'Test', options: 3 },
    ],
    [
      modals.customNotificationModal.complete({ comment: 'Test', force: false, broadcast: true }),
      { comment: 'Test', options: 2 },
    ],
    [
      modals.customNotificationModal.complete({ comment: 'Test', force: false, broadcast: false }),
      { comment: 'Test', options: 0 },
    ],
    [modals.enableFlapDetectionModal.complete({}), {}],
    [modals.disableNotificationsModal.complete({ type: 'hostAndServices' }), { type: 'hostAndServices' }],
    [modals.resetCheckTimeModal.complete(modals.resetCheckTimeModal.start), { type: 'hostAndServices' }],
    [
      modals.serviceCheckResultModal.complete({ state: 3, output: ' ', force_hardstate: true }),
      { status_code: 3, plugin_output: ' ', forceHardstate: true },
    ],
  ])('%j', (fields, expected) => expect(fields).toEqual(expected));

  it('is refused without the texts that the core needs', () => {
    const { customNotificationModal, hostCheckResultModal } = modals;
    expect(customNotificationModal.check!({ ...customNotificationModal.start, comment: '' })).not.toBeNull();
    expect(hostCheckResultModal.check!({ ...hostCheckResultModal.start, output: '' })).not.toBeNull();
    expect(hostCheckResultModal.check!({ ...hostCheckResultModal.start, output: ' ' })).toBeNull();
  });

  it.each([
    ['2026, 1, 5', '2026-01-05'],
    ['2026,12,23', '2026-12-23'],
  ])('the default day %j is %s', (parts, text) => expect(toDateText(parts)).toBe(text));
});
