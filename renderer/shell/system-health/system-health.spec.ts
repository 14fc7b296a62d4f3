import { TestBed } from '@angular/core/testing';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { setUpPage } from '../../testing/page-testing';
import { satelliteRows, SystemHealthRecord, systemRows } from './system-health';
import { SystemHealthComponent } from './system-health.component';

const healthy: SystemHealthRecord = {
  cache_readable: true,
  state: 'ok',
  update: '10:00',
  errorCount: 0,
  isNagiosRunning: true,
  gearman_reachable: true,
  gearman_worker_running: true,
  isStatusengineInstalled: true,
  isStatusengineRunning: true,
  isStatusenginePerfdataProcessor: true,
  isVtxCmdRunning: true,
  isWebsocketServerRunning: true,
  isNodeJsServerRunning: true,
};

describe('the problems of the system', () => {
  const disk = (state: string, mountpoint?: string) => ({ state, disk: 'sda1', mountpoint, use_percentage: 96 });

  it.each<[string, Partial<SystemHealthRecord>, string[]]>([
    ['nothing', {}, []],
    [
      'a missing field counts as false',
      { isNodeJsServerRunning: undefined },
      ['warning Nodejs backend is not running'],
    ],
    [
      'Statusengine stands still',
      { isStatusengineRunning: false },
      [
        'critical Database connector Statusengine is not running!',
        'warning Performance data processer Statusengine is not running!',
      ],
    ],
    [
      'load and memory',
      {
        load: { state: 'critical', load1: 9, load5: 8.5, load15: 0 },
        memory_usage: { memory: { state: 'critical', percentage: 93 }, swap: { state: 'ok', percentage: 1 } },
      },
      ['critical High CPU usage: 9, 8.5, 0', 'critical High memory usage: Memory 93%'],
    ],
    [
      'only disks that fill up, by their mount point or else their name',
      { disk_usage: [disk('ok', '/'), disk('critical', '/var'), disk('warning')] },
      ['critical Low disk space: /var 96%', 'warning Low disk space: sda1 96%'],
    ],
    [
      'disks whose list has gaps',
      { disk_usage: { 2: disk('warning') } as never },
      ['warning Low disk space: sda1 96%'],
    ],
    ['the satellite module', { isDistributeModuleInstalled: true }, ['warning Service ZORV is not running!']],
  ])('%s', (_name, change, expected) => {
    const rows = systemRows({ ...healthy, ...change }).map(
      ({ severity, text, detail, percentage }) =>
        `${severity} ${text}${detail ? `: ${detail}` : ''}${percentage === undefined ? '' : ` ${percentage}%`}`,
    );
    expect(rows).toEqual(expected);
  });
});

it('a satellite has a row for its lost connection and one for each scarce resource', () => {
  const rows = satelliteRows([
    { name: 'Riga', satellite_status: { status: 2, last_seen: '09:00' } },
    {
      name: 'Oslo',
      satellite_status: { status: 1 },
      satellite_information: { system_health: { cpu_state: 'warning', cpu_load1: 4 } },
    },
  ]);
  expect(rows).toMatchObject([
    { title: 'Riga', severity: 'critical', text: 'Sync failed', lastSeen: '09:00' },
    { title: 'Oslo', severity: 'warning', text: 'High CPU usage', detail: '4' },
  ]);
});

describe('the health in the header', () => {
  afterEach(() => void vi.useRealTimers());

  it('is unknown when the server could not read its own, and asks again after a minute', () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
    const { expectRequest } = setUpPage();
    const fixture = TestBed.createComponent(SystemHealthComponent);
    const count = (): string => {
      fixture.detectChanges();
      const element = (fixture.nativeElement as HTMLElement).querySelector('.count')!;
      return `${element.textContent.trim()} ${[...element.classList].find((name) => /btn-(?!sm)/.test(name))}`;
    };
    vi.advanceTimersByTime(0);
    expectRequest('/angular/system_health.json').flush({ status: { ...healthy, state: 'critical', errorCount: 2 } });
    expect(count()).toBe('2 btn-danger');
    vi.advanceTimersByTime(60_000);
    expectRequest('/angular/system_health.json').flush({
      status: { ...healthy, cache_readable: false, errorCount: 5 },
    });
    expect(count()).toBe('0 btn-primary');
  });
});
