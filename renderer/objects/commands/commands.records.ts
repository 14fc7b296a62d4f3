import type { ListAnswer } from '../../shared/lists/lists.records';

/** The server's codes. */
export enum CommandTypesEnum {
  CHECK_COMMAND = 1,
  HOSTCHECK_COMMAND = 2,
  NOTIFICATION_COMMAND = 3,
  EVENTHANDLER_COMMAND = 4,
}

export interface CommandListAnswer extends ListAnswer {
  all_commands: readonly { Command: { id: number; name: string; type: string } }[];
}

export interface CommandArgument {
  id?: number;
  /** "$ARG1$" */
  name: string;
  human_name: string;
}

export interface CommandRecord {
  id?: number;
  uuid?: string;
  name: string;
  command_type: CommandTypesEnum;
  command_line: string;
  description: string;
  commandarguments: CommandArgument[];
}

export interface CommandCopySource {
  Command: Pick<CommandRecord, 'name' | 'command_line' | 'description'> & { id: number };
}

export interface DefaultMacroCategory {
  category: string;
  macros: readonly { macro: string; description: string }[];
}

export interface CommandEditAnswer {
  /** Under its model's name, as other objects are, or not. */
  command: CommandRecord | { Command: CommandRecord };
  defaultMacros: DefaultMacroCategory[];
}
