import { describe, expect, it } from 'vitest';
import { isSecret } from '../secrets';
import { changedSections } from './changed-sections';
import type { ChangelogEntry } from './changelog.records';
import { entryLook, entryRoute, isGone } from './entry-look';

describe('the changed data of a change log', () => {
  const read = (data: unknown) =>
    changedSections({ Section: data }).map(({ changes }) =>
      changes.map((change) => ({
        sides: [change.hasOld, change.hasNew],
        old: change.old.map(({ field, value }) => [field, value]),
        new: change.new.map(({ field, value }) => [field, value]),
      })),
    )[0];

  it.each([
    ['texts of an added object', { id: 7, name: 'web', check_interval: 60 }, [false, true], [], [['name', 'web']]],
    [
      'changed fields',
      { name: { new: 'b', old: 'a' }, id: { new: 1, old: 2 } },
      [true, true],
      [['name', 'a']],
      [['name', 'b']],
    ],
  ])('reads %s', (_case, data, sides, old, fresh) => {
    expect(read({ isArray: false, data })).toEqual([{ sides, old, new: fresh }]);
  });

  it.each([
    ['an added record', { new: { id: 1, name: 'x' }, old: null }, [false, true], [], [['name', 'x']]],
    ['a removed one', { new: '', old: { id: 1, name: 'x' } }, [true, false], [['name', 'x']], []],
    [
      'a changed one, in what both sides have',
      { new: { name: 'x', more: 1 }, old: { name: 'y' } },
      [true, true],
      [['name', 'y']],
      [['name', 'x']],
    ],
    ['an empty side as a side', { new: { name: 'x' }, old: [] }, [true, true], [], []],
    ['a plain record', { id: 1, contact_id: 5 }, [false, true], [], [['contact_id', 5]]],
  ])('reads %s', (_case, item, sides, old, fresh) => {
    expect(read({ isArray: true, data: [null, item] })).toEqual([{ sides, old, new: fresh }]);
  });

  it.each([null, undefined, 'text', 5])('shows nothing for %j', (data) => expect(changedSections(data)).toEqual([]));
  it('leaves a section without data empty', () => expect(read({ isArray: false, data: null })).toEqual([]));
});

it.each([
  ['password', {}, true],
  ['api_key', {}, true],
  ['value', { name: 'MYSQL_PASS', password: 1 }, true],
  ['value', { name: 'DB_PASSWORD' }, true],
  ['value', { name: 'PORT', password: 0 }, false],
  ['passive_checks_enabled', {}, false],
  ['name', {}, false],
  ['json_data', { json_data: '{"host":"a","api_password": "b"}' }, true],
  ['json_data', { json_data: { old: { host: 'a' }, new: '{"token":"b"}' } }, true],
  ['json_data', { json_data: '{"host":"the token: none"}' }, false],
])('%s of %j is a secret: %s', (field, record, secret) => expect(isSecret(field, record)).toBe(secret));

describe('an entry', () => {
  const entry = (changes: Partial<ChangelogEntry>): ChangelogEntry =>
    ({ action: 'edit', color: 'x', faIcon: 'pencil', ngState: 'HostsEdit', recordExists: true, ...changes }) as never;

  it('leads only to pages of the client', () => {
    const route = (routerLink: never) => entryRoute(entry({ routerLink }));
    expect(
      [['/hosts/edit/', 3], '/hosts/edit/3', 'https://evil.test/', 'javascript:alert(1)'].map((link) =>
        route(link as never),
      ),
    ).toEqual(['/hosts/edit/3', '/hosts/edit/3', undefined, undefined]);
    expect(entryRoute(entry({ routerLink: '/hosts/edit/3', recordExists: false }))).toBeUndefined();
  });

  it('wears the colour and the sign that the server names, else its own', () => {
    const look = (changes: Partial<ChangelogEntry>) => Object.values(entryLook(entry(changes)));
    expect(look({ action: 'delete', color: 'up', faIcon: ['far', 'bell'] })).toEqual(['far fa-bell', 'up']);
    expect(look({ action: 'delete', color: '', faIcon: null })).toEqual(['fas fa-trash', 'bg-danger']);
  });

  it.each([
    [{ action: 'delete', ngState: '' }, true],
    [{ recordExists: false }, true],
    [{ ngState: '', recordExists: false }, false],
  ])('%j is gone: %s', (changes, gone) => expect(isGone(entry(changes))).toBe(gone));
});
