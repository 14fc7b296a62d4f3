import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormsModule } from '@angular/forms';
import type { FieldErrors } from '../requests';
import { setUpPage } from '../../testing/page-testing';
import {
  errorsWithoutRow,
  FormErrorDirective,
  FormFeedbackComponent,
  hasErrorAt,
  messagesAt,
  TrueFalseValueDirective,
} from './index';

const empty = 'This field cannot be left empty';
const refused: FieldErrors = {
  name: { _empty: empty, unique: 'Taken' },
  container: { name: { _empty: empty } },
  customvariables: { custom: 'Twice the same', 0: { name: { _empty: 'first' } }, 2: { value: { _empty: 'third' } } },
  tags: {},
};

describe('field errors', () => {
  it.each<[string, string[], boolean]>([
    ['name', [empty, 'Taken'], true],
    ['container.name', [empty], true],
    ['container.parent_id', [], false],
    ['customvariables.2.value', ['third'], true],
    ['customvariables.1.value', [], false],
    ['customvariables', ['Twice the same'], true],
    ['customvariables.custom', ['Twice the same'], true],
    ['tags', [], false],
    ['constructor', [], false],
    ['', [], false],
  ])('at "%s"', (path, messages, invalid) => {
    expect(messagesAt(refused, path)).toEqual(messages);
    expect(hasErrorAt(refused, path)).toBe(invalid);
    expect(messagesAt(null, path)).toEqual([]);
  });

  it('move with their rows when one is removed', () => {
    const after = errorsWithoutRow(refused, 'customvariables', 1)!;
    expect(after['customvariables']).toEqual({
      custom: 'Twice the same',
      0: { name: { _empty: 'first' } },
      1: { value: { _empty: 'third' } },
    });
    expect(errorsWithoutRow(after, 'customvariables', 0)!['customvariables']).toEqual({
      custom: 'Twice the same',
      0: { value: { _empty: 'third' } },
    });
    expect(errorsWithoutRow({ host: { rows: { 1: { a: { b: 'x' } } } } }, 'host.rows', 0)).toEqual({
      host: { rows: { 0: { a: { b: 'x' } } } },
    });
    expect(errorsWithoutRow(refused, 'contacts', 0)).toBe(refused);
  });
});

describe('a form field', () => {
  @Component({
    imports: [FormsModule, FormErrorDirective, FormFeedbackComponent, TrueFalseValueDirective],
    template: `
      <input [(ngModel)]="name" vtxFormError [errors]="errors()" errorField="name" />
      <vtx-form-feedback [errors]="errors()" errorField="name" />
      <input type="checkbox" trueFalseValue [trueValue]="4" [falseValue]="0" [(ngModel)]="state" />
    `,
  })
  class Host {
    name = '';
    state = 4;
    readonly errors = signal<FieldErrors | null>(refused);
  }

  it('shows what the server refused until the record is gone, and carries the values of the server', async () => {
    setUpPage();
    const fixture = TestBed.createComponent(Host);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    const [field, box] = element.querySelectorAll('input');
    expect(field!.classList).toContain('is-invalid');
    expect(element.querySelectorAll('.invalid-feedback')).toHaveLength(2);
    fixture.componentInstance.errors.set(null);
    await fixture.whenStable();
    expect(field!.classList).not.toContain('is-invalid');
    expect(element.querySelector('.invalid-feedback')).toBeNull();

    expect(box!.checked).toBe(true);
    box!.click();
    expect(fixture.componentInstance.state).toBe(0);
    box!.click();
    expect(fixture.componentInstance.state).toBe(4);
    fixture.componentInstance.state = 5;
    fixture.changeDetectorRef.markForCheck();
    await fixture.whenStable();
    expect(box!.checked).toBe(false);
  });
});
