import type { ModalColor } from '../../../shared/overlays';
import type { FieldErrors } from '../../../shared/requests';
import type { CommandToast } from '../command-sender.service';
import type { ExternalCommand } from '../external-command';

export type CommandValues = Record<string, string | number | boolean>;

interface Field<Name> {
  name: Name;
  label: string;
  help?: string;
  /** The element's id where it differs from the modal's id with the field's name. */
  id?: string;
}

export type CommandField<Name extends string> =
  | (Field<Name> & { kind: 'choice'; choices: readonly { value: string | number; label: string }[] })
  | (Field<Name> & { kind: 'text'; placeholder?: string; /** Stands behind the help as it is. */ helpCode?: string })
  | (Field<Name> & { kind: 'check' })
  | (Field<Name> & { kind: 'moment'; /** The field of the time; `name` is that of the date. */ time: Name });

/** What one command modal asks and sends. All texts are English sources. */
export interface CommandModal<Values extends CommandValues> {
  modalId: string;
  heading: string | ((items: readonly ExternalCommand[]) => string);
  icon: string;
  color?: ModalColor;
  fields: readonly CommandField<keyof Values & string>[];
  /** What the form holds at first; its texts are translated. */
  start: Values;
  /** Stands in place of fields, or below them: what the command does. */
  notice?: readonly string[];
  /** What keeps the form from being sent. */
  check?: (values: Values) => FieldErrors | null;
  /** How the form enters each record. */
  complete: (values: Values) => Partial<ExternalCommand>;
  buttons: { send: string; cancel: string };
  toast: CommandToast;
}
