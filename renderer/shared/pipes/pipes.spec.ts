import { describe, expect, it, vi } from 'vitest';
import { FilterPipe } from './filter.pipe';
import { highlight, labelOf } from './highlight-search.pipe';
import { LocalNumberPipe } from './local-number.pipe';

describe('marking the search text in a label', () => {
  const mark = (text: string): string => `<span class="mark-highlight">${text}</span>`;
  it.each([
    ['Web server web', 'web', `${mark('Web')} server ${mark('web')}`],
    ['a.b axb', 'a.b', `${mark('a.b')} axb`],
    ['<b>"x"</b>', '', '&lt;b&gt;&quot;x&quot;&lt;/b&gt;'],
    ['<b>', 'b', `&lt;${mark('b')}&gt;`],
    ['fish & chips &amp; peas', 'none', 'fish &amp; chips &amp; peas'],
  ])('%s with "%s"', (label, search, markup) => {
    expect(highlight(label, search)).toBe(markup);
  });

  it('follows a path of up to four names', () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    expect([labelOf({ a: { b: 5 } }, 'a.b'), labelOf({}, 'a.b'), labelOf({}, 'a.b.c.d.e')]).toEqual(['5', '', '']);
    expect(warn).toHaveBeenCalledExactlyOnceWith('WARNING: Path deep of 5 is not supported');
    warn.mockRestore();
  });
});

describe('numbers and filters', () => {
  it.each([
    [1234.567, new Intl.NumberFormat().format(1234.57)],
    [0, 0],
    [null, '0'],
    ['', ''],
    [undefined, undefined],
  ])('%j is shown as %j', (value, shown) => {
    expect(new LocalNumberPipe().transform(value)).toBe(shown);
  });

  it('keeps only items of exactly the same value', () => {
    const items = [{ state: 1 }, { state: '1' }] as { state: unknown }[];
    expect(new FilterPipe().transform(items, { state: 1 })).toEqual([{ state: 1 }]);
  });
});
