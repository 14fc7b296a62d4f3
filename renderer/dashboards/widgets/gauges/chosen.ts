import { requiredError, SchemaPath, validate } from '@angular/forms/signals';

/** For a value of a select, which holds 0 once its option has gone: a number that "required" would let pass. */
export const chosen = <Value>(path: SchemaPath<Value>): void =>
  validate(path, ({ value }) => (value() ? undefined : requiredError()));
