import { Injectable } from '@angular/core';

/** Small preferences that stay on this desktop. */
@Injectable({ providedIn: 'root' })
export class LocalStorageService {
  hasItem(key: string): boolean {
    return localStorage.getItem(key) !== null;
  }

  setItem(key: string, value: string): void {
    localStorage.setItem(key, value);
  }

  getItem(key: string): string | null {
    return localStorage.getItem(key);
  }

  getItemWithDefault(key: string, fallback: string): string {
    return localStorage.getItem(key) ?? fallback;
  }

  removeItem(key: string): void {
    localStorage.removeItem(key);
  }

  /** Removes every key of the page, also those of other screens. */
  clear(): void {
    localStorage.clear();
  }
}
