/*
 * Checks the path from a server answer to the tiles of a strip, and the window sizes asked for
 * when one strip follows another. Most strips come from the real `readCounts`, `activeTiles` and
 * `stripOf`, so a change there can fail the size cases too. Nothing is rendered here.
 */
import { describe, expect, it } from 'vitest';
import { newCustomWidget } from '../../src/bridge/custom-widget';
import type { WidgetFilter } from '../../src/bridge/records';
import { readCounts } from './status-answer';
import { activeTiles, sizingFor, stripOf, type Strip } from './strip';

/**
 * Hosts and services share the one `notHandled` value.
 */
const answerOf = (hosts: unknown, services: unknown, notHandled: unknown = {}) => ({
  hoststatusSummary: { state: hosts, not_handled: notHandled },
  servicestatusSummary: { state: services, not_handled: notHandled },
});

/**
 * `filter` is spread last, so it overrides the flags of the new widget.
 */
function stripFor(hosts: unknown, services: unknown, filter: WidgetFilter = {}): Strip {
  const widget = newCustomWidget('key');
  const counts = readCounts(answerOf(hosts, services));
  return stripOf(activeTiles(widget.widgetFilterSortItems, { ...widget.widgetFilter, ...filter }, counts), false);
}

describe('the tiles', () => {
  it('show each state that has problems and is wanted, in the chosen order', () => {
    const widget = newCustomWidget('key');
    // The index is the state: 90 and 900 in state 0 give no tile, and the string '3' must come out
    // as the number 3. The 4 critical services are counted but dropped by their flag.
    const counts = readCounts(answerOf([90, 1, 2], { 0: 900, 1: '3', 2: 4 }, [0, 0, 2]));
    const tiles = activeTiles(
      widget.widgetFilterSortItems.toReversed(),
      { ...widget.widgetFilter, allCriticalServices: false },
      counts,
    );
    expect(tiles.map(({ name, objects, total, unhandled }) => [name, objects, total, unhandled])).toEqual([
      ['UNREACHABLE', 'hosts', 2, 2],
      ['DOWN', 'hosts', 1, 0],
      ['WARNING', 'services', 3, 0],
    ]);
  });

  it.each([null, 'Sign in', {}, { hoststatusSummary: { state: [], not_handled: [] } }, answerOf([], [], null)])(
    'never take %j for an answer without problems',
    (answer) => expect(() => readCounts(answer)).toThrow('The answer has no'),
  );
});

describe('the size of the window', () => {
  const waiting: Strip = { view: 'waiting' };
  const error: Strip = { view: 'error' };
  const ok = stripFor([], []);
  const room = { width: 800, height: 54 };

  // Each row gives the strip before, the strip after and the sizing expected. Room is made only
  // when the number of tiles changes. A warning turned critical keeps two tiles and a sum of 3 (2
  // + 1, then 1 + 2), so nothing is resized.
  it.each<[string, Strip, Strip, ReturnType<typeof sizingFor>]>([
    ['the first answer has no problems', waiting, ok, { size: { width: 227, height: 53 } }],
    ['the first request fails', waiting, error, { size: { width: 525, height: 53 } }],
    ['the first problem comes', ok, stripFor([], [0, 1]), { makeRoom: room, size: 'content' }],
    ['a number grows: measured in sight', stripFor([], [0, 3]), stripFor([], [0, 4]), { size: 'content' }],
    ['a warning becomes critical', stripFor([], [0, 2, 1]), stripFor([], [0, 1, 2]), {}],
    ['nothing changes', ok, ok, {}],
    ['the server is gone', stripFor([], [0, 1]), error, { makeRoom: room, size: { width: 525, height: 53 } }],
    ['the server stays away', error, error, { size: { width: 525, height: 53 } }],
    ['the server is back', error, stripFor([], [0, 1]), { makeRoom: room, size: 'content' }],
  ])('%s', (_name, before, after, sizing) => {
    expect(sizingFor(before, after, 'linux')).toEqual(sizing);
  });

  it('is higher on Windows', () => {
    expect(sizingFor(waiting, ok, 'windows').size).toEqual({ width: 227, height: 54 });
    // One host in state 1 takes the strip from no tile to one, which asks for room.
    expect(sizingFor(ok, stripFor([0, 1], []), 'windows').makeRoom).toEqual({ width: 800, height: 60 });
  });
});
