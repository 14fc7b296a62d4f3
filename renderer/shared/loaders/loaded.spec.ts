import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { expect, it } from 'vitest';
import { setUpPage } from '../../testing/page-testing';
import { Loaded, LoadedDirective } from '.';

let questions: Subject<number[]>[] = [];

@Component({
  imports: [LoadedDirective],
  template: `<ul *vtxLoaded="rows; let list">
    @for (row of list; track row) {
      <li>{{ row }}</li>
    }
  </ul>`,
})
class PageComponent {
  readonly rows = new Loaded({
    load: () => {
      questions.push(new Subject<number[]>());
      return questions.at(-1)!;
    },
  });
}

it('shows a placeholder, the value, a failure with another try, and an old value as an old one', () => {
  questions = [];
  setUpPage();
  const fixture = TestBed.createComponent(PageComponent);
  const element = fixture.nativeElement as HTMLElement;
  const shown = (): string => {
    fixture.detectChanges();
    return element.textContent.replace(/\s+/g, ' ').trim();
  };
  const { rows } = fixture.componentInstance;
  rows.load();
  shown();
  expect(element.querySelector('vtx-skeleton')).not.toBeNull();

  questions[0]!.error(new Error('refused'));
  expect(shown()).toBe('The data could not be loaded. Try again');
  element.querySelector('button')!.click();
  questions[1]!.next([1, 2]);
  expect(shown()).toBe('12');

  rows.poll();
  rows.poll();
  questions[3]!.next([3]);
  questions[2]!.next([9]);
  expect(shown(), 'an older answer never replaces a newer one').toBe('3');

  rows.poll();
  questions[4]!.error(new Error('lost'));
  expect(shown()).toMatch(/^Not up to date since \d\d:\d\d Try again 3$/);
  rows.clear();
  shown();
  expect(element.querySelector('ul')).toBeNull();
});
