import { Pipe, PipeTransform } from '@angular/core';

const format = new Intl.NumberFormat(undefined, { maximumFractionDigits: 2 });

/** A number as the desktop's language writes it. */
@Pipe({ name: 'localNumber' })
export class LocalNumberPipe implements PipeTransform {
  transform<Value extends number | string | null | undefined>(value: Value): Value | string {
    if (value === null) return '0';
    if (!value) return value;
    return format.format(Number(value));
  }
}
