import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { UnavailableDirective } from '../actions';
import { DrawnPressDirective } from './drawn-press.directive';

@Component({
  imports: [UnavailableDirective],
  template: `
    <form (submit)="$event.preventDefault(); save()">
      <button type="submit" [vtxUnavailable]="name() === '' || isSaving()">Save</button>
    </form>
    @let next = page() + 1;
    <button type="button" (click)="page.set(next)">Next page</button>
  `,
})
class BusyPage {
  readonly name = signal('');
  readonly isSaving = signal(false);
  readonly page = signal(1);
  readonly saved: string[] = [];

  save(): void {
    this.saved.push(this.name());
    this.isSaving.set(true);
  }
}

it('lets each press meet the page as it is, also before a busy one has drawn what the last press has done', async () => {
  TestBed.runInInjectionContext(() => new DrawnPressDirective());
  const fixture = TestBed.createComponent(BusyPage);
  const { name, page, saved } = fixture.componentInstance;
  await fixture.whenStable();
  const [save, next] = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  const press = (button = save!): unknown =>
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1 }));
  document.body.append(fixture.nativeElement as HTMLElement);
  press();
  expect(saved).toEqual([]);
  name.set('Wall');
  press();
  press();
  expect(saved).toEqual(['Wall']);
  press(next);
  press(next);
  expect(page()).toBe(3);
});
