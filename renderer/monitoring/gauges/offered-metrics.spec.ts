import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { expect, it } from 'vitest';
import { metricSource, type MetricOption } from './offered-metrics';

it.each([
  ['comes back where the other service has it, too', ['load1', 'load5'], 'load5'],
  ['stays away where the other service has others', ['rta'], ''],
  ['stays away while nobody knows what the other service has', undefined, ''],
])('a metric is gone at once with its service, and %s', (_case, reported, expected) => {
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
  TestBed.tick();
  answer.next([{ key: 'load5', value: 'load5' }]);
  expect(chosen()).toEqual(own);
  chosen.update((choice) => ({ ...choice, service_id: 2 }));
  TestBed.tick();
  expect(chosen().metric).toBe('');
  if (reported) answer.next(reported.map((key) => ({ key, value: key })));
  else answer.error(new Error());
  expect([chosen().metric, source.failed()]).toEqual([expected, !reported]);
});
