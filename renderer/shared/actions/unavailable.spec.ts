import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { setUpPage } from '../../testing/page-testing';
import { optionSource, SelectComponent } from '../controls';
import { NotyService } from '../toasts';
import { UnavailableDirective } from './unavailable.directive';

@Component({
  imports: [UnavailableDirective],
  template: `
    <form (submit)="$event.preventDefault(); saved.push(name())">
      <button type="submit" [vtxUnavailable]="name() === ''">Save</button>
    </form>
  `,
})
class NameForm {
  readonly name = signal('');
  readonly saved: string[] = [];
}

it('lets a button be pressed as soon as it can be used, also before the page has been drawn again', async () => {
  const fixture = TestBed.createComponent(NameForm);
  const { name, saved } = fixture.componentInstance;
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
  button.click();
  expect(saved).toEqual([]);
  name.set('Wall');
  button.click();
  expect(saved).toEqual(['Wall']);
});

it('takes no harm from a press that a busy page hears of after the button has gone', async () => {
  const fixture = TestBed.createComponent(NameForm);
  fixture.componentInstance.name.set('Wall');
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
  const failed = vi.fn((event: Event) => event.preventDefault());
  window.addEventListener('error', failed);
  fixture.destroy();
  button.click();
  window.removeEventListener('error', failed);
  expect(failed).not.toHaveBeenCalled();
});

@Component({
  imports: [SelectComponent, UnavailableDirective],
  template: `
    <form (submit)="$event.preventDefault(); sent.push(unit())">
      <vtx-select [options]="units" [(value)]="unit" />
      <button type="submit" vtxAwaitsNames [vtxUnavailable]="!unit()">Update options</button>
    </form>
  `,
})
class OptionsForm {
  readonly answer = new Subject<object[]>();
  readonly unit = signal<number | null>(null);
  readonly units = optionSource({ load: () => this.answer, selected: this.unit });
  readonly sent: (number | null)[] = [];
}

it.each([
  ['once that is found', 'Percent', [7]],
  ['never where it is not there', 'Bytes', []],
])('sends a form in which Enter is pressed while a typed name is looked for, %s', async (_, offered, sent) => {
  setUpPage();
  const fixture = TestBed.createComponent(OptionsForm);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const field = element.querySelector('input')!;
  field.focus();
  Object.assign(field, { value: 'Percent' }).dispatchEvent(new Event('input'));
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab' }));
  // The browser turns Enter in a field into this
  for (let press = 0; press < 2; press++) element.querySelector('button')!.click();
  fixture.componentInstance.answer.next([{ key: 7, value: offered }]);
  await new Promise((done) => setTimeout(done, 50));
  expect(fixture.componentInstance.sent).toEqual(sent);
  const told = TestBed.inject(NotyService).toasts();
  expect(told.some(({ message }) => String(message).startsWith('Nothing was done'))).toBe(sent.length === 0);
});
