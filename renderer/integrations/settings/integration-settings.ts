import type { Observable } from 'rxjs';
import type { WriteResult } from '../../shared/requests';

export interface SettingsOption {
  key: unknown;
  /** English. */
  value: string;
}

/** A field of the settings record. All texts are English. */
interface RecordField {
  field: string;
  label: string;
  kind?: 'text' | 'password' | 'check' | 'proxy' | 'select';
  options?: readonly SettingsOption[];
  required?: boolean;
  placeholder?: string;
  help?: readonly string[];
  link?: { label: string; url: string };
  /** How the other system gets a key of this server. */
  apiKeyHelp?: boolean;
}

/** An address of this server that the other system calls. It is no part of the record. */
interface CallbackField extends Omit<RecordField, 'field' | 'kind'> {
  callback: string;
}

export type SettingsField = RecordField | CallbackField;

export type SettingsRecord = Record<string, unknown>;

/** What is special to the settings of one outside system. */
export interface IntegrationSettings {
  /** The server module, as its users know it. */
  section: string;
  icon: string;
  heading: string;
  subheading?: string;
  submitLabel: string;
  fallback: string;
  fields: readonly SettingsField[];
  load: () => Observable<SettingsRecord>;
  save: (settings: SettingsRecord) => Observable<WriteResult<unknown>>;
  /** In the toast, where it isn't the usual one. */
  saved?: { message: string; title: string };
}

export const isCallback = (field: SettingsField): field is CallbackField => 'callback' in field;

/** What nobody should find again in a form that was left. */
export const secretsOf = (fields: readonly SettingsField[]): string[] =>
  fields.flatMap((field) => (!isCallback(field) && field.kind === 'password' ? [field.field] : []));
