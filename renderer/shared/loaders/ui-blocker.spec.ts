import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { UiBlockerComponent } from './ui-blocker.component';

@Component({
  imports: [UiBlockerComponent],
  template: `<vtx-ui-blocker [blocked]="blocked()"><button>Save</button></vtx-ui-blocker>`,
})
class PageComponent {
  readonly blocked = signal(false);
}

it('keeps blocked content away from the keyboard, too', () => {
  const fixture = TestBed.createComponent(PageComponent);
  const find = (selector: string): Element | null => {
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).querySelector(selector);
  };
  expect(find('vtx-ui-blocker [inert]')).toBeNull();
  fixture.componentInstance.blocked.set(true);
  expect(find('vtx-ui-blocker [inert] button')).not.toBeNull();
  expect(find('vtx-ui-blocker .layer')).not.toBeNull();
});
