import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { expect, it } from 'vitest';
import { metricSource, type MetricOption } from './offered-metrics';

function choose() {
  const own = { service_id: 1, metric: 'load5' };
  const chosen = signal(own);
  let answer = new Subject<MetricOption[]>();
  const source = TestBed.runInInjectionContext(() =>
    metricSource({
      chosen,
      own: () => own,
      load: () => (answer = new Subject()),
      take: (metric) => chosen.update((choice) => ({ ...choice, metric })),
    }),
  );
  const open = (service_id: number): void => {
    chosen.update((choice) => ({ ...choice, service_id }));
    TestBed.tick();
  };
  const tell = (...metrics: string[]): void => answer.next(metrics.map((key) => ({ key, value: key })));
  open(1);
  tell('load5');
  expect(chosen()).toEqual(own);
  return { chosen, source, open, tell, fail: () => answer.error(new Error()) };
}

it.each([
  ['comes back where the other service has it, too', ['load1', 'load5'], 'load5'],
  ['stays away where the other service has others', ['rta'], ''],
  ['stays away while nobody knows what the other service has', undefined, ''],
])('a metric is gone at once with its service, and %s', (_case, reported, expected) => {
  const { chosen, source, open, tell, fail } = choose();
  open(2);
  expect(chosen().metric).toBe('');
  if (reported) tell(...reported);
  else fail();
  expect([chosen().metric, source.failed()]).toEqual([expected, !reported]);
});

it.each([[['rta']], [undefined]])(
  'who comes back from a service that has %j finds the metric that is shown',
  (others) => {
    const { chosen, open, tell } = choose();
    open(2);
    if (others) {
      tell(...others);
      chosen.update((choice) => ({ ...choice, metric: others[0]! }));
    }
    open(1);
    tell('load1', 'load5');
    expect(chosen()).toEqual({ service_id: 1, metric: 'load5' });
  },
);
