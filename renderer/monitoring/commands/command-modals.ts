import type { FieldErrors } from '../../shared/requests';
import { hostKind, ObjectKind, serviceKind } from '../states';
import { marker } from '../../shared/translation/marker';
import type { CommandModal, CommandValues } from './command-modal/command-modal';
import { commandSigns } from './command-signs';
import type { CommandReach, ExternalCommand } from './external-command';

const queued = marker('Commands added successfully to queue');
const sent = marker('Command sent successfully. Refresh in 5 seconds');
const save = { send: marker('Save'), cancel: marker('Cancel') };
const execute = { send: marker('Execute'), cancel: marker('Cancel') };
const onlyInMemory = marker(
  'This option is only temporary. It does not affect your configuration. This is an external command and only saved in the memory of your monitoring engine.',
);
const reaches: readonly { value: CommandReach; label: string }[] = [
  { value: 'hostOnly', label: marker('Individual hosts') },
  { value: 'hostAndServices', label: marker('Hosts including services') },
];

const needsText =
  (name: string, message: string) =>
  (values: CommandValues): FieldErrors | null =>
    values[name] === '' ? { [name]: { empty: message } } : null;
const needsComment = needsText('comment', marker('Comment can not be empty'));

type Acknowledgement = { method: CommandReach; comment: string; sticky: boolean; notify: boolean };

const acknowledgement = (kind: ObjectKind): CommandModal<Acknowledgement> => {
  const isHost = kind === hostKind;
  return {
    modalId: `${kind.name}AcknowledgeModal`,
    heading: isHost ? marker('Acknowledge host status') : marker('Acknowledge service status'),
    icon: commandSigns.acknowledge,
    fields: [
      ...(isHost
        ? [{ kind: 'choice' as const, name: 'method' as const, label: marker('Select method'), choices: reaches }]
        : []),
      { kind: 'text', name: 'comment', label: marker('Comment'), placeholder: marker('Comment') },
      {
        kind: 'check',
        name: 'sticky',
        label: marker('Sticky'),
        help: isHost
          ? marker('Sticky acknowledgements will be stay until the host is back in state Ok')
          : marker('Sticky acknowledgements will be stay until the service is back in state Ok'),
      },
      {
        kind: 'check',
        name: 'notify',
        label: marker('Notify'),
        help: isHost
          ? marker(
              'The system will send a notification to inform contacts that the current host problem has been acknowledged.',
            )
          : marker(
              'The system will send a notification to inform contacts that the current service problem has been acknowledged.',
            ),
      },
    ],
    start: { method: 'hostOnly', comment: '', sticky: false, notify: true },
    check: needsComment,
    complete: ({ method, comment, sticky, notify }) => ({
      comment,
      sticky: sticky ? 2 : 0,
      notify,
      ...(isHost ? { hostAckType: method } : {}),
    }),
    buttons: save,
    toast: { title: marker('Acknowledges added'), text: queued },
  };
};

export const acknowledgeHostModal = acknowledgement(hostKind);
export const acknowledgeServiceModal = acknowledgement(serviceKind);

const flapDetection = (isOn: boolean): CommandModal<CommandValues> => {
  const [serviceHeading, hostHeading] = isOn
    ? [marker('Enable service flap detection'), marker('Enable host flap detection')]
    : [marker('Disable service flap detection'), marker('Disable host flap detection')];
  return {
    modalId: isOn ? 'hostEnableFlapdetectionModal' : 'hostDisableFlapdetectionModal',
    heading: ([first]) => (first?.serviceUuid ? serviceHeading : hostHeading),
    icon: 'fa-solid fa-circle-half-stroke',
    fields: [],
    notice: [
      isOn
        ? marker('Yes, I would like to temporarily enable flap detection.')
        : marker('Yes, I would like to temporarily disable flap detection.'),
      onlyInMemory,
    ],
    start: {},
    complete: () => ({}),
    buttons: execute,
    toast: { title: isOn ? marker('Flap detection enabled') : marker('Flap detection disabled'), text: queued },
  };
};

export const enableFlapDetectionModal = flapDetection(true);
export const disableFlapDetectionModal = flapDetection(false);

const notifications = (isOn: boolean): CommandModal<{ type: CommandReach }> => {
  const heading = isOn ? marker('Enable host notification') : marker('Disable host notification');
  return {
    modalId: isOn ? 'hostEnableNotificationsModal' : 'hostDisableNotificationsModal',
    heading,
    icon: 'fa-solid fa-envelope',
    fields: [{ kind: 'choice', name: 'type', label: marker('Select method'), choices: reaches }],
    notice: [
      isOn
        ? marker('Yes, I would like to temporarily enable notifications.')
        : marker('Yes, I would like to temporarily disable notifications.'),
      onlyInMemory,
    ],
    start: { type: 'hostOnly' },
    complete: ({ type }) => ({ type }),
    buttons: execute,
    toast: { title: heading, text: sent },
  };
};

export const enableNotificationsModal = notifications(true);
export const disableNotificationsModal = notifications(false);

export const customNotificationModal: CommandModal<{ comment: string; force: boolean; broadcast: boolean }> = {
  modalId: 'hostSendCustomNotificationModal',
  heading: marker('Send custom host notification'),
  icon: commandSigns.customNotification,
  fields: [
    {
      kind: 'text',
      name: 'comment',
      label: marker('Comment'),
      placeholder: marker('Test notification comment'),
      help: marker('Comment data will be avaiable through the macro'),
      helpCode: '$NOTIFICATIONCOMMENT$',
    },
    {
      kind: 'check',
      name: 'force',
      label: marker('Force'),
      help: marker('Time period and notifications disabled configuration will be ignored'),
    },
    {
      kind: 'check',
      name: 'broadcast',
      label: marker('Broadcast'),
      help: marker(' Notification will also be sent to escalation contacts'),
    },
  ],
  start: { comment: marker('Test notification'), force: true, broadcast: false },
  check: needsComment,
  complete: ({ comment, force, broadcast }) => ({
    comment,
    options: ((force ? 1 : 0) + (broadcast ? 2 : 0)) as ExternalCommand['options'],
  }),
  buttons: save,
  toast: { title: marker('Notification send'), text: queued },
};

export const resetCheckTimeModal: CommandModal<{ type: CommandReach }> = {
  modalId: 'serviceResetChecktimeModal',
  heading: marker('Executing command'),
  icon: commandSigns.resetCheckTime,
  fields: [
    {
      kind: 'choice',
      name: 'type',
      label: marker('Select method'),
      choices: [
        { value: 'hostOnly', label: marker('Host only') },
        { value: 'hostAndServices', label: marker('Host and services') },
      ],
    },
  ],
  start: { type: 'hostAndServices' },
  complete: ({ type }) => ({ type }),
  buttons: { send: execute.send, cancel: marker('Close') },
  toast: { title: marker('Reset check time'), text: sent },
};

const checkResult = (
  kind: ObjectKind,
  ids: { state?: string; output?: string; hard?: string } = {},
): CommandModal<{ state: number; output: string; force_hardstate: boolean }> => ({
  modalId: `${kind.name}ProcessCheckresultModal`,
  heading: marker('Passive transfer of check result'),
  icon: commandSigns.checkResult,
  fields: [
    { kind: 'choice', name: 'state', label: marker('Select method // a state'), choices: kind.states, id: ids.state },
    {
      kind: 'text',
      name: 'output',
      label: marker('Output'),
      placeholder: marker('Test alert | counter=1'),
      id: ids.output,
    },
    { kind: 'check', name: 'force_hardstate', label: marker('Force to hard state '), id: ids.hard },
  ],
  start: { state: 0, output: marker('Test alert'), force_hardstate: false },
  check: needsText('output', marker('Output can not be empty')),
  complete: ({ state, output, force_hardstate }) => ({
    status_code: state,
    plugin_output: output,
    forceHardstate: force_hardstate,
  }),
  buttons: save,
  toast: { title: marker('Check results added'), text: queued },
});

export const hostCheckResultModal = checkResult(hostKind, {
  state: 'CheckResultStatusHost',
  output: 'output_host',
  hard: 'force_hardstate_host',
});
export const serviceCheckResultModal = checkResult(serviceKind);

export type Maintenance = {
  downtimetype_id: number;
  comment: string;
  from_date: string;
  from_time: string;
  to_date: string;
  to_time: string;
};

const maintenance = (kind: ObjectKind): CommandModal<Maintenance> => ({
  modalId: `${kind.name}MaintenanceModal`,
  heading: marker('Set planned maintenance times'),
  icon: commandSigns.maintenance,
  fields: [
    ...(kind === hostKind
      ? [
          {
            kind: 'choice' as const,
            name: 'downtimetype_id' as const,
            label: marker('Select method'),
            choices: [
              { value: 0, label: marker('Individual hosts') },
              { value: 1, label: marker('Hosts including services') },
              { value: 2, label: marker('Hosts and dependent Hosts (triggered)') },
              { value: 3, label: marker('Hosts and dependent Hosts (non-triggered)') },
            ],
          },
        ]
      : []),
    { kind: 'text', name: 'comment', label: marker('Comment') },
    { kind: 'moment', name: 'from_date', time: 'from_time', label: marker('From') },
    { kind: 'moment', name: 'to_date', time: 'to_time', label: marker('To') },
  ],
  start: {
    downtimetype_id: 0,
    comment: kind === hostKind ? '' : marker('In progress'),
    from_date: '',
    from_time: '',
    to_date: '',
    to_time: '',
  },
  complete: ({ downtimetype_id, comment }) => ({
    comment,
    ...(kind === hostKind ? { downtimetype: downtimetype_id } : {}),
  }),
  buttons: save,
  toast: { title: marker('Downtimes added'), text: queued },
});

export const hostMaintenanceModal = maintenance(hostKind);
export const serviceMaintenanceModal = maintenance(serviceKind);
