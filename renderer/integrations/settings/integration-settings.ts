import { map, type Observable } from 'rxjs';
import type { RecordField } from '../../shared/forms';
import { asRecord } from '../../shared/records';
import type { WriteResult } from '../../shared/requests';

/** A field of the settings record. */
interface StoredField extends RecordField {
  /** Ends the last line of the help. */
  link?: { label: string; url: string };
  /** How the other system gets a key of this server: ends the first line of the help. */
  apiKeyHelp?: boolean;
  /** The record that the field belongs to; to every one, unless said otherwise. */
  when?: (settings: SettingsRecord) => boolean;
}

/** An address of this server that the other system calls. It is no part of the record. */
interface CallbackField extends Omit<StoredField, 'field' | 'kind'> {
  callback: string;
}

export type SettingsField = StoredField | CallbackField;

export type SettingsRecord = Record<string, unknown>;

/** What is special to the settings of one outside system. */
export interface IntegrationSettings {
  /** What these settings are called in the way above their heading. */
  section: string;
  icon: string;
  heading: string;
  subheading?: string;
  submitLabel: string;
  fallback: string;
  fields: readonly SettingsField[];
  load: () => Observable<SettingsRecord | null | undefined>;
  /** What a module starts with that nobody has set up yet. */
  fresh?: () => SettingsRecord;
  /** Yields the record as the server has stored it; nothing where it doesn't say, and what is shown stays. */
  save: (settings: SettingsRecord) => Observable<WriteResult<unknown>>;
  /** In the toast, where it isn't the usual one. */
  saved?: { message: string; title: string };
}

/** For a save whose answer is no record of settings: what was entered stays as it is. */
export const withoutRecord = (save: Observable<WriteResult<unknown>>): Observable<WriteResult<unknown>> =>
  save.pipe(map((result) => (result.success ? { success: true, data: {} } : result)));

/** An empty record is that of a module that nobody has set up yet; none at all is no answer to what was asked. */
export function recordOrFresh(record: SettingsRecord | null | undefined, fresh: () => SettingsRecord): SettingsRecord {
  if (record === undefined) throw new Error('The answer has no settings');
  return asRecord(record) ?? fresh();
}

export const isCallback = (field: SettingsField): field is CallbackField => 'callback' in field;
