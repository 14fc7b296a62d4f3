import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { setUpPage } from '../../testing/page-testing';
import { TimeperiodsService } from './timeperiods.service';

it('gives the days of a time period as the options of a select have them', () => {
  const page = setUpPage();
  let days: string[] = [];
  TestBed.inject(TimeperiodsService)
    .getEdit(3)
    .subscribe(({ timeperiod }) => (days = timeperiod.timeperiod_timeranges.map(({ day }) => day)));
  page
    .expectRequest('/timeperiods/edit/3.json')
    .flush({ timeperiod: { name: 'Office', timeperiod_timeranges: [{ day: 1 }, { day: '7' }] } });
  expect(days).toEqual(['1', '7']);
});

it('searches calendars without a container, too', () => {
  const page = setUpPage();
  TestBed.inject(TimeperiodsService).getCalendars('holidays').subscribe();
  const { params } = page.expectRequest('/calendars/loadCalendarsByContainerId.json').request;
  expect([params.get('containerId'), params.get('filter[Calendar.name]')]).toEqual(['', 'holidays']);
});
