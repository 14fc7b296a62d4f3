import type { JsonRecord, JsonValue } from '../bridge/records';
import { readJsonFile, writeJsonFile } from './json-file';
import { setValueAt, valueAt } from './key-path';

/** A JSON object in a file. Every read goes to the file, so that all readers see the last write. */
export class JsonStore {
  constructor(readonly file: string) {}

  read(): JsonRecord {
    return readJsonFile(this.file);
  }

  get(keyPath: string): JsonValue | undefined {
    return valueAt(this.read(), keyPath);
  }

  set(keyPath: string, value: JsonValue): void {
    this.change((record) => setValueAt(record, keyPath, value));
  }

  change(apply: (record: JsonRecord) => void): void {
    const record = this.read();
    apply(record);
    writeJsonFile(this.file, record);
  }
}
