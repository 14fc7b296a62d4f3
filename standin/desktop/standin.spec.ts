import { randomBytes } from 'node:crypto';
import { describe, expect, it, vi } from 'vitest';
import { Menu } from './menus';
import { decrypt, encrypt } from './safe-storage';
import { strict, StrictEmitter } from './strict';
import { matches } from './web-request';

describe('the stand-in for the desktop runtime', () => {
  it('fails where the host uses something that is missing', async () => {
    const shell = strict({ openExternal: () => 'opened' }, 'shell') as { openExternal(): string; beep(): void };
    expect(shell.openExternal()).toBe('opened');
    expect(() => shell.beep()).toThrow('has no shell.beep');
    expect(() => new StrictEmitter('app', ['ready']).on('gpu-process-crashed', () => undefined)).toThrow('sends no');
    // an object must still pass through a promise
    await expect(Promise.resolve(shell)).resolves.toBe(shell);
  });

  it.each([
    ['https://mon.example/grafana/d/1', ['*://*/*grafana/*'], true],
    ['https://mon.example/hosts?next=/grafana/x', ['*://*/*grafana/*'], true],
    ['https://mon.example/grafana', ['*://*/*grafana/*'], false],
    ['https://monxexample/a', ['https://mon.example/*'], false],
    ['https://mon.example/a?b', ['https://mon.example/a?b'], true],
  ])('filters the requests of header hooks: %s', (address, patterns, expected) => {
    expect(matches(address, patterns)).toBe(expected);
  });

  it('flips a check mark before the application hears of the click', () => {
    const click = vi.fn();
    const menu = Menu.buildFromTemplate([{ label: 'Settings', submenu: [{ label: 'Mark', type: 'checkbox', click }] }]);
    menu.click(['Settings', 'Mark']);
    expect(click).toHaveBeenCalledWith(expect.objectContaining({ checked: true }));
    expect(menu.describe()).toMatchObject([{ submenu: [{ label: 'Mark', checked: true }] }]);
    expect(() => menu.click(['Quit'])).toThrow('no entry "Quit"');
  });

  it('opens protected texts only with their own key, unchanged', () => {
    const key = randomBytes(32);
    const encrypted = encrypt('geheim ✓', key);
    expect(decrypt(encrypted, key)).toBe('geheim ✓');
    expect(() => decrypt(encrypted, randomBytes(32))).toThrow();
    encrypted[encrypted.length - 1]! ^= 1;
    expect(() => decrypt(encrypted, key)).toThrow();
  });
});
