import type { CheckedObject } from './object-form.records';

/** The record as the server wants it. */
export const toSave = <Model extends CheckedObject>(object: Model): Model => ({ ...object, tags: object.tags ?? '' });
