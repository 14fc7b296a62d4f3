import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { FullScreen, injectFullScreen } from './full-screen.service';

@Component({ template: '' })
class Wall {
  readonly fullScreen = injectFullScreen();
}

const page = document as { fullscreenElement: Element | null };
const change = (element: Element | null): void => {
  page.fullscreenElement = element;
  document.dispatchEvent(new Event('fullscreenchange'));
};

beforeEach(() => {
  Object.defineProperty(document, 'fullscreenElement', { value: null, writable: true, configurable: true });
  document.documentElement.requestFullscreen = vi.fn(async () => change(document.documentElement));
  document.exitFullscreen = vi.fn(async () => change(null));
});

it('follows the Escape key', () => {
  const fullScreen = TestBed.inject(FullScreen);
  fullScreen.toggle();
  expect([fullScreen.isOn(), page.fullscreenElement]).toEqual([true, document.documentElement]);
  change(null);
  expect(fullScreen.isOn()).toBe(false);
});

it('goes on from one page of a rotation to the next, and ends with the last', async () => {
  const first = TestBed.createComponent(Wall);
  first.componentInstance.fullScreen.enter();
  first.destroy();
  const next = TestBed.createComponent(Wall);
  await Promise.resolve();
  expect(next.componentInstance.fullScreen.isOn()).toBe(true);
  next.destroy();
  await Promise.resolve();
  expect([TestBed.inject(FullScreen).isOn(), page.fullscreenElement]).toEqual([false, null]);
});

it('keeps the window for the page where the desktop refuses', async () => {
  document.documentElement.requestFullscreen = () => Promise.reject(new TypeError('no click'));
  const fullScreen = TestBed.inject(FullScreen);
  fullScreen.enter();
  await Promise.resolve();
  expect(fullScreen.isOn()).toBe(true);
});
