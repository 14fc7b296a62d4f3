import type { JsonRecord, JsonValue } from '../bridge/records';
import { readJsonFile, writeJsonFile } from './json-file';
import { setValueAt, valueAt } from './key-path';

/** What files should hold but don't yet, because something kept them from being written. */
const unwritten = new Map<string, JsonRecord>();

/** A JSON object in a file. Every read goes to the file, so that all readers see the last write. */
export class JsonStore {
  constructor(readonly file: string) {}

  read(): JsonRecord {
    const waiting = unwritten.get(this.file);
    return waiting ? structuredClone(waiting) : readJsonFile(this.file);
  }

  get(keyPath: string): JsonValue | undefined {
    return valueAt(this.read(), keyPath);
  }

  set(keyPath: string, value: JsonValue): void {
    this.changeAnyway((record) => setValueAt(record, keyPath, value));
  }

  /** Fails when the file can't be written; the store is as before then. */
  change(apply: (record: JsonRecord) => void): void {
    const record = this.read();
    apply(record);
    writeJsonFile(this.file, record);
    unwritten.delete(this.file);
  }

  /** For what the host itself needs to go on: it holds for this run at least, and goes out with the next write. */
  changeAnyway(apply: (record: JsonRecord) => void): void {
    const record = this.read();
    apply(record);
    unwritten.set(this.file, record);
    try {
      this.change(() => undefined);
    } catch (error) {
      console.error(`The settings file ${this.file} can't be written: ${String(error)}`);
    }
  }
}
