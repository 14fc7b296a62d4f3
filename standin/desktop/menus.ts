import type { MenuItemConstructorOptions } from 'electron';
import type { MenuEntry } from './desktop-view';
import { nativeImage } from './native-image';
import { strict } from './strict';

type Entry = Omit<MenuItemConstructorOptions, 'submenu'> & { submenu?: Menu };

export class Menu {
  static application: Menu | null = null;

  private constructor(readonly items: Entry[]) {}

  static buildFromTemplate(template: MenuItemConstructorOptions[]): Menu {
    const items = template.map(({ submenu, ...item }) => ({
      ...item,
      ...(submenu ? { submenu: Menu.buildFromTemplate(submenu as MenuItemConstructorOptions[]) } : {}),
    }));
    return strict(new Menu(items), 'Menu');
  }

  static setApplicationMenu(menu: Menu | null): void {
    Menu.application = menu;
  }

  describe(): MenuEntry[] {
    return this.items.map((item) => ({
      label: item.label ?? item.role ?? '',
      type: item.type ?? (item.submenu ? 'submenu' : 'normal'),
      ...(item.type === 'checkbox' ? { checked: item.checked === true } : {}),
      ...(item.submenu ? { submenu: item.submenu.describe() } : {}),
    }));
  }

  /** A click as the user does it, by the labels on the way to the entry. */
  click([label, ...deeper]: string[]): void {
    const item = this.items.find((candidate) => candidate.label === label);
    if (!item) throw new Error(`The menu has no entry "${label ?? ''}"`);
    if (item.submenu && deeper.length > 0) return item.submenu.click(deeper);
    if (!item.click) throw new Error(`The entry "${label ?? ''}" does nothing of its own here`);
    // the desktop flips a check mark before the application hears of the click
    if (item.type === 'checkbox') item.checked = !item.checked;
    (item.click as unknown as (entry: Entry) => void)(item);
  }
}

export class Tray {
  static current: Tray | undefined;
  private toolTip = '';
  private menu: Menu | null = null;

  constructor(private readonly icon: string) {
    if (nativeImage.createFromPath(icon).isEmpty()) throw new Error(`Failed to load image from path '${icon}'`);
    const tray = strict(this as Tray, 'Tray');
    Tray.current = tray;
    return tray;
  }

  setToolTip(text: string): void {
    this.toolTip = text;
  }

  setContextMenu(menu: Menu | null): void {
    this.menu = menu;
  }

  describe = () => ({ icon: this.icon, toolTip: this.toolTip, menu: this.menu?.describe() ?? [] });
  click = (path: string[]) => this.menu?.click(path);
}
