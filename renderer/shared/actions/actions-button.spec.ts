import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { setUpPage } from '../../testing/page-testing';
import { ActionsButtonComponent, ActionsButtonElementComponent } from '.';

@Component({
  imports: [ActionsButtonComponent, ActionsButtonElementComponent],
  template: `
    <vtx-actions-button permission="hosts.edit" url="/hosts/edit/1">
      <vtx-actions-button-element permission="hosts.edit" url="/hosts/edit/1">Edit</vtx-actions-button-element>
      <vtx-actions-button-element permission="hosts.copy">Copy</vtx-actions-button-element>
      <vtx-actions-button-element permission="hosts.delete">Delete</vtx-actions-button-element>
    </vtx-actions-button>
  `,
})
class RowComponent {}

it('opens, walks through and leaves the menu of permitted actions by keys', async () => {
  setUpPage({ permissions: ['hosts.edit', 'hosts.delete'] });
  const fixture = TestBed.createComponent(RowComponent);
  document.body.append(fixture.nativeElement as Node);
  await fixture.whenStable();
  const toggle = document.querySelector<HTMLElement>('[aria-haspopup=menu]')!;
  const press = async (key: string, keyCode: number): Promise<string | undefined> => {
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, keyCode, bubbles: true }));
    await fixture.whenStable();
    return document.activeElement?.textContent.trim();
  };
  toggle.focus();
  expect(await press('ArrowDown', 40)).toBe('Edit');
  expect(await press('End', 35)).toBe('Delete');
  expect(await press('ArrowDown', 40)).toBe('Edit');
  await press('Escape', 27);
  expect(document.activeElement).toBe(toggle);
  expect(document.querySelector('[role=menu]')).toBeNull();
  fixture.destroy();
});
