import { marker } from '../../shared/translation/marker';
import { CommandTypesEnum } from './commands.records';

export const commandTypes: readonly { key: CommandTypesEnum; value: string }[] = [
  { key: CommandTypesEnum.CHECK_COMMAND, value: marker('Service check command') },
  { key: CommandTypesEnum.HOSTCHECK_COMMAND, value: marker('Host check command') },
  { key: CommandTypesEnum.NOTIFICATION_COMMAND, value: marker('Notification command') },
  { key: CommandTypesEnum.EVENTHANDLER_COMMAND, value: marker('Eventhandler command') },
];
