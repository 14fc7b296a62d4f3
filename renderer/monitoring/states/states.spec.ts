import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { provideTranslation } from '../../shared/translation/translation';
import {
  HoststatusIconComponent,
  HoststatusSimpleIconComponent,
  ServiceCumulatedStatusIconComponent,
  ServicestatusIconComponent,
  ServicestatusSimpleIconComponent,
  StatusRecord,
} from '.';

@Component({
  imports: [
    HoststatusIconComponent,
    HoststatusSimpleIconComponent,
    ServiceCumulatedStatusIconComponent,
    ServicestatusIconComponent,
    ServicestatusSimpleIconComponent,
  ],
  template: `
    <vtx-hoststatus-icon [hoststatus]="status()">content</vtx-hoststatus-icon>
    <vtx-servicestatus-icon [servicestatus]="status()" />
    <vtx-hoststatus-simple-icon class="me-2" [hoststatus]="state()" [hardstate]="hard()" />
    <vtx-servicestatus-simple-icon [servicestatus]="state()" />
    <vtx-service-cumulated-status-icon [cumulatedState]="state()" />
  `,
})
class IconsComponent {
  readonly status = signal<StatusRecord | undefined>(undefined);
  readonly state = signal(-1);
  readonly hard = signal<unknown>(true);
}

describe('state icons', () => {
  let fixture: ComponentFixture<IconsComponent>;
  const element = (selector: string): HTMLElement => {
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>(selector)!;
  };
  const shown = (selector: string): string => {
    const dot = element(selector.includes('simple') ? selector : `${selector} > *`);
    const look = ['me-2', 'btn-primary', 'btn-success', 'btn-warning', 'btn-danger', 'btn-secondary', 'opacity-50'];
    return [...look.filter((name) => dot.classList.contains(name)), dot.title].join(', ');
  };

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideTranslation()] });
    fixture = TestBed.createComponent(IconsComponent);
  });
  afterEach(() => void vi.useRealTimers());

  it.each<[StatusRecord, string, string]>([
    [
      { currentState: 1, isHardstate: false },
      'btn-danger, opacity-50, down (SOFT)',
      'btn-warning, opacity-50, warning (SOFT)',
    ],
    [{ currentState: 3, isHardstate: true }, 'btn-primary, not in monitoring (HARD)', 'btn-secondary, unknown (HARD)'],
    [{ currentState: '1', isHardstate: true }, 'btn-primary, not in monitoring', 'btn-primary, not in monitoring'],
    [{ currentState: null }, 'btn-primary, not in monitoring', 'btn-primary, not in monitoring'],
  ])('%j', (status, host, service) => {
    fixture.componentInstance.status.set(status);
    expect(shown('vtx-hoststatus-icon')).toBe(host);
    expect(shown('vtx-servicestatus-icon')).toBe(service);
    fixture.componentInstance.status.set(undefined);
    expect(shown('vtx-hoststatus-icon')).toBe(host);
  });

  it('blink while an object is flapping, all in one beat, and rest afterwards', () => {
    fixture.componentInstance.status.set({ currentState: 2, isHardstate: true, isFlapping: true });
    const circles = (): string[] =>
      [...element('vtx-servicestatus-icon').querySelectorAll('i')].map((icon) =>
        icon.className.replace('fa-circle', '').trim(),
      );
    expect(circles()).toEqual(['fa-regular', 'fa-solid']);
    expect(element('vtx-servicestatus-icon > *').className).toContain('text-danger');
    expect(element('vtx-hoststatus-icon').textContent).not.toContain('content');
    vi.advanceTimersByTime(750);
    expect(circles()).toEqual(['fa-solid', 'fa-regular']);
    expect(vi.getTimerCount()).toBe(1);
    fixture.componentInstance.status.set({ currentState: 2, isHardstate: true, isFlapping: false });
    expect(shown('vtx-servicestatus-icon')).toBe('btn-danger, critical (HARD)');
    expect(element('vtx-hoststatus-icon').textContent).toContain('content');
    expect(vi.getTimerCount()).toBe(0);
  });

  it('of a bare number keep the last state that the table knows', () => {
    const { state, hard } = fixture.componentInstance;
    expect(shown('vtx-servicestatus-simple-icon')).toBe('btn-primary, not in monitoring');
    state.set(2);
    expect(shown('vtx-servicestatus-simple-icon')).toBe('btn-danger, critical');
    state.set(-1);
    expect(shown('vtx-servicestatus-simple-icon')).toBe('btn-danger, critical');
    state.set(0);
    hard.set(0);
    expect(shown('vtx-hoststatus-simple-icon')).toBe('me-2, btn-success, opacity-50, up');
  });

  it.each([
    [3, 'text-muted'],
    [2, 'text-danger'],
    [-1, 'text-primary'],
  ])('cumulated state %j is %s', (state, color) => {
    fixture.componentInstance.state.set(state);
    expect(element('vtx-service-cumulated-status-icon > i').className).toContain(color);
  });
});
