import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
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
