import { convertToParamMap } from '@angular/router';
import { describe, expect, it } from 'vitest';
import { HostListParams } from '../../hosts/hosts.rules';
import type { FilterValues } from '../../shared/lists';
import { toHttpParams } from '../../shared/requests';
import { hostFilter, serviceFilter } from './schemas';
import {
  bookmarkOf,
  emptyFilter,
  exportQuery,
  fromAddress,
  fromBookmark,
  fromSettings,
  problemsOnly,
  requestFilter,
  savedSettings,
  StatusFilterSchema,
  widgetFilter,
} from './status-filter';

const params = HostListParams.index();
const filterOf = (schema: StatusFilterSchema, values: FilterValues): FilterValues => ({
  ...emptyFilter(schema),
  ...values,
});

/** Every value set, and to something that no other key holds. */
const fullFilter = (schema: StatusFilterSchema): FilterValues =>
  Object.fromEntries(
    schema.parts.map((part, place) => {
      if (part.kind === 'boxes')
        return [part.key, part.pair ? [part.boxes[1]!.name] : part.boxes.slice(1).map(({ name }) => name)];
      return [part.key, { text: `text ${place}`, switch: true, list: [place, `tag ${place}`] }[part.kind]];
    }),
  );

describe('the filter of a status list', () => {
  it.each<[string, StatusFilterSchema, string, string[], unknown]>([
    ['no box of a pair', hostFilter, 'Hoststatus.problem_has_been_acknowledged', [], ''],
    ['both', hostFilter, 'Hoststatus.problem_has_been_acknowledged', ['not_acknowledged', 'acknowledged'], ''],
    ['the negative one', hostFilter, 'Hoststatus.problem_has_been_acknowledged', ['not_acknowledged'], 'false'],
    ['the positive one', hostFilter, 'Hoststatus.scheduled_downtime_depth', ['in_downtime'], 'true'],
    ['passive', serviceFilter, 'Servicestatus.active_checks_enabled', ['passive'], 'false'],
    ['soft', serviceFilter, 'Servicestatus.is_hardstate', ['soft'], '0'],
    ['hard', hostFilter, 'Hoststatus.is_hardstate', ['hard'], '1'],
    ['priorities', hostFilter, 'hostpriority', ['5', '2'], ['2', '5']],
    ['states', serviceFilter, 'Servicestatus.current_state', ['unknown', 'warning'], ['warning', 'unknown']],
  ])('sends %s', (_case, schema, key, ticked, sent) => {
    expect(requestFilter(schema, filterOf(schema, { [key]: ticked }))[key]).toEqual(sent);
  });

  it.each([
    ['hosts', hostFilter, ['Hoststatus.active_checks_enabled']],
    ['services', serviceFilter, []],
  ])('comes back whole from a bookmark of %s', (_kind, schema, lost) => {
    const filter = fullFilter(schema);
    const text = JSON.stringify(bookmarkOf(schema, filter));
    expect(fromBookmark(schema, text)).toEqual({ ...filter, ...Object.fromEntries(lost.map((key) => [key, []])) });
  });

  it('reads bookmarks of older versions and refuses broken ones', () => {
    expect(fromBookmark(serviceFilter, '{"Services":{"id":[12,40],"name":7}}')).toEqual(
      filterOf(serviceFilter, { 'Services.id': [12, 40] }),
    );
    for (const text of ['{', 'null', '[1]', '"web"']) expect(fromBookmark(hostFilter, text)).toBeUndefined();
  });

  it('keeps bookmarks of services with each box for itself', () => {
    const { Servicestatus, Services } = bookmarkOf(serviceFilter, problemsOnly(serviceFilter)) as Record<
      string,
      object
    >;
    expect(Servicestatus).toMatchObject({
      current_state: { ok: false, warning: true, critical: true, unknown: true },
      acknowledged: false,
      not_acknowledged: true,
      state_type: { soft: false, hard: false },
    });
    expect(Services).toMatchObject({ name: '', name_regex: false, priority: { 1: false, 5: false } });
  });

  it.each([
    ['hosts', hostFilter, ['Hosts.id', 'Hoststatus.active_checks_enabled']],
    ['services', serviceFilter, ['Hosts.id', 'Services.id', 'Servicestatus.is_hardstate']],
  ])('is saved with the order of %s and restored, except what only a link can set', (_kind, schema, lost) => {
    const filter = fullFilter(schema);
    const saved = savedSettings(schema, filter, { ...params, sort: 'Hosts.name', direction: 'asc' });
    const restored = fromSettings(schema, saved, { filter: emptyFilter(schema), params });
    const empty = emptyFilter(schema);
    expect(restored.filter).toEqual({ ...filter, ...Object.fromEntries(lost.map((key) => [key, empty[key]])) });
    expect(restored.params).toEqual({ ...params, sort: 'Hosts.name', direction: 'asc' });
  });

  it('is saved under the names that the desktop profile has for it', () => {
    const saved = savedSettings(hostFilter, problemsOnly(hostFilter), params);
    expect(saved).toMatchObject({
      limit: 0,
      order_by: 'Hoststatus.current_state',
      show_up: false,
      show_down: true,
      show_not_downtime: true,
      host_name_filter_regex: false,
      notifications: { enabled: false, not_enabled: false },
      priority: { 1: false, 5: false },
    });
  });

  it('leaves the worst first where a new profile has no order yet', () => {
    const fresh = { order_by: '', order_direction: 'asc', show_down: false, keywords: [] };
    const current = { filter: emptyFilter(hostFilter), params };
    expect(fromSettings(hostFilter, fresh, current)).toEqual(current);
  });
});

describe('what an address asks for', () => {
  it.each<[string, StatusFilterSchema, Record<string, string | string[]>, FilterValues, object]>([
    ['host ids', hostFilter, { host_id: ['3', '4'], id: '9' }, { 'Hosts.id': ['3', '4'] }, {}],
    ['service ids', serviceFilter, { id: '9', host_id: '2' }, { 'Services.id': ['9'], 'Hosts.id': ['2'] }, {}],
    ['states', hostFilter, { hoststate: ['2', '1', '7'] }, { 'Hoststatus.current_state': ['down', 'unreachable'] }, {}],
    ['a state', serviceFilter, { servicestate: '2' }, { 'Servicestatus.current_state': ['critical'] }, {}],
    ['a tag', serviceFilter, { keywords: 'db' }, { keywords: ['db'] }, {}],
    [
      'a pattern',
      hostFilter,
      { hostname: '^web', name_regex: 'true' },
      { 'Hosts.name': '^web', 'Hosts.name_regex': true },
      {},
    ],
    ['passive', hostFilter, { passive: 'true' }, { 'Hoststatus.active_checks_enabled': ['passive'] }, {}],
    ['a cleared box', hostFilter, { acknowledged: 'false' }, {}, {}],
    [
      'unhandled',
      serviceFilter,
      { unhandled: 'true' },
      {
        'Servicestatus.problem_has_been_acknowledged': ['not_acknowledged'],
        'Servicestatus.scheduled_downtime_depth': ['not_in_downtime'],
      },
      {},
    ],
    ['order', hostFilter, { sort: 'Hosts.name', direction: 'asc' }, {}, { sort: 'Hosts.name', direction: 'asc' }],
    ['a container', hostFilter, { BrowserContainerId: '7' }, { BrowserContainerId: [7] }, {}],
  ])('%s, from page 1', (_case, schema, query, filter, order) => {
    const current = { filter: emptyFilter(schema), params: { ...params, page: 4 } };
    expect(fromAddress(schema, convertToParamMap(query), current)).toEqual({
      isGiven: true,
      filter: filterOf(schema, filter),
      params: { ...params, ...order },
    });
  });

  it.each([{}, { direction: 'up' }, { reset: 'true' }, { 'filter.Hosts.id': '5' }])('nothing with %j', (query) => {
    const current = { filter: emptyFilter(hostFilter), params };
    expect(fromAddress(hostFilter, convertToParamMap(query), current)).toEqual({ isGiven: false, ...current });
  });

  it('the filter of a clicked widget', () => {
    const widget = {
      hostName: 'web',
      hostNameRegex: true,
      hostKeywords: ['db'],
      onlyAchnowledgedHosts: true,
      onlyDowntimedHosts: false,
      serviceName: 'Ping',
    };
    const filter = { 'Hosts.name': 'web', 'Hosts.name_regex': true, 'Hosts.keywords': ['db'] };
    expect(widgetFilter(hostFilter, widget, 'unreachable', false)).toEqual(
      filterOf(hostFilter, {
        ...filter,
        'Hoststatus.current_state': ['unreachable'],
        'Hoststatus.problem_has_been_acknowledged': ['acknowledged'],
      }),
    );
    expect(widgetFilter(serviceFilter, widget, 'critical', true)).toEqual(
      filterOf(serviceFilter, {
        ...problemsOnly(serviceFilter),
        servicename: 'Ping',
        'Servicestatus.current_state': ['critical'],
      }),
    );
  });
});

describe('the query of an export', () => {
  const query = (schema: StatusFilterSchema, filter: FilterValues, order = params): string =>
    decodeURIComponent(toHttpParams(exportQuery(schema, filter, order)).toString());

  it('of an unfiltered list', () => {
    expect(query(hostFilter, emptyFilter(hostFilter))).toBe(
      'angular=true&sort=Hoststatus.current_state&page=1&direction=desc&filter[Hosts.name]=&filter[Hosts.description]=' +
        '&filter[Hoststatus.output]=&filter[Hoststatus.problem_has_been_acknowledged]=' +
        '&filter[Hoststatus.scheduled_downtime_depth]=&filter[Hoststatus.notifications_enabled]=' +
        '&filter[Hoststatus.is_hardstate]=&filter[Hosts.address]=',
    );
    expect(query(serviceFilter, emptyFilter(serviceFilter))).toContain(
      '&filter[Hosts.name]=&filter[Hosts.name_regex]=false&filter[servicename]=&filter[servicename_regex]=false' +
        '&filter[servicedescription]=&filter[Servicestatus.output]=&filter[Servicestatus.problem_has_been_acknowledged]=',
    );
  });

  it('holds whatever leaves rows out of the list', () => {
    const filter = filterOf(hostFilter, {
      'Hosts.id': [4],
      'Hosts.name_regex': true,
      'Hoststatus.active_checks_enabled': ['passive'],
      hostpriority: ['5', '2'],
    });
    const text = query(hostFilter, filter, { ...params, BrowserContainerId: 7 });
    expect(text).toContain('&filter[hostpriority][]=2&filter[hostpriority][]=5');
    expect(text).toContain(
      '&filter[Hosts.id][]=4&filter[Hosts.name_regex]=true&filter[Hoststatus.active_checks_enabled]=false&BrowserContainerId=7',
    );
  });
});
