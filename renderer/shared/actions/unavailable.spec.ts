import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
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
