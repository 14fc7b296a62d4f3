import { HttpErrorResponse } from '@angular/common/http';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { setUpPage } from '../../testing/page-testing';
import { LateSaves } from '../requests';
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
  expect(shown(), 'a second question makes nothing old').toBe('12');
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

it('asks each minute where states are shown, and for what never came as soon as the server may be back', () => {
  vi.useFakeTimers();
  setUpPage();
  const asked: string[] = [];
  let answer = new Subject<number>();
  const load = (wish: string): Subject<number> => {
    asked.push(wish);
    return (answer = new Subject<number>());
  };
  const states = TestBed.runInInjectionContext(() => new Loaded({ load, live: true }));
  states.load();
  answer.error(new HttpErrorResponse({ status: 502 }));
  vi.advanceTimersByTime(30_000);
  expect(asked).toEqual(['for a reason', 'for a reason']);
  answer.next(1);
  answer.complete();
  vi.advanceTimersByTime(60_000);
  expect(asked.slice(2)).toEqual(['by the clock']);
  answer.error(new HttpErrorResponse({ status: 404 }));
  expect([states.value(), states.staleSince() !== undefined]).toEqual([1, true]);
  states.clear();
  vi.advanceTimersByTime(300_000);
  expect(asked).toHaveLength(3);
});

it('asks again when a save is done that was under way when its page was opened', () => {
  setUpPage();
  const load = vi.fn(() => new Subject<number>());
  const page = TestBed.runInInjectionContext(() => new Loaded({ load, live: true }));
  const lateSaves = TestBed.inject(LateSaves);
  lateSaves.tell();
  expect(load, 'nobody has opened it yet').not.toHaveBeenCalled();
  page.load();
  lateSaves.tell();
  expect(load).toHaveBeenCalledTimes(2);
});
