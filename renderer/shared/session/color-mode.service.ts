import { inject, Injectable, signal } from '@angular/core';
import { LayoutService, Theme } from './layout.service';

export type ColorMode = 'light' | 'dark' | 'auto';

export function themeOf(mode: ColorMode, systemPrefersDark: boolean): Theme {
  if (mode === 'auto') return systemPrefersDark ? 'dark' : 'light';
  return mode;
}

/** The page-wide choice between light, dark and the desktop's own scheme. */
@Injectable({ providedIn: 'root' })
export class ColorModeService {
  private readonly layout = inject(LayoutService);
  private readonly mode = signal<ColorMode>('auto');
  readonly colorMode = this.mode.asReadonly();

  constructor() {
    this.setColorMode('auto');
  }

  setColorMode(mode: ColorMode): void {
    this.mode.set(mode);
    this.layout.setTheme(themeOf(mode, matchMedia('(prefers-color-scheme: dark)').matches));
  }
}
