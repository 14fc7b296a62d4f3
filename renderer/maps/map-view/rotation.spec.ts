import { UrlSegment } from '@angular/router';
import { describe, expect, it } from 'vitest';
import { addressOf, mapAddress, rotationOf } from './rotation';

describe('a rotation of maps', () => {
  it.each([
    ['2,1,4', '30', 30],
    ['2,1,4', 'soon', 90],
    ['2,1,4', undefined, 0],
    ['2,0,4', '30', 0],
    ['', '30', 0],
  ])('%s every %s seconds', (maps, seconds, interval) => {
    expect(rotationOf(maps, seconds).interval).toBe(interval);
  });

  it('has addresses that lead back to it', () => {
    const read = (address: string) => {
      const segments = address.split('/').slice(1);
      const match = mapAddress(
        segments.map((segment) => new UrlSegment(segment, {})),
        undefined!,
        undefined!,
      );
      return match && Object.fromEntries(Object.entries(match.posParams!).map(([name, { path }]) => [name, path]));
    };
    expect(read(addressOf(1, true, rotationOf('2,1', '30')))).toEqual({
      id: '1',
      fullscreen: 'true',
      rotation: '2,1',
      interval: '30',
    });
    expect(read(addressOf(3, false, rotationOf()))).toEqual({ id: '3', fullscreen: 'false' });
    expect(read('/map_module/mapeditors/view/3')).toEqual({ id: '3' });
    expect(read('/map_module/mapeditors/edit/3')).toBeNull();
  });
});
