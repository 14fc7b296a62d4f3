import { describe, expect, it } from 'vitest';
import { linkTarget } from './content-links';
import { sanitiseMarkup } from './sanitise';

describe('shown markup', () => {
  it.each([
    ['keeps classes', '<b class="text-danger">down</b>', '<b class="text-danger">down</b>'],
    [
      'keeps colours, sizes and alignment',
      '<span style="color: red; font-size: x-large; text-align: center">x</span>',
      '<span style="color: red; font-size: x-large; text-align: center">x</span>',
    ],
    ['lets nothing leave its place', '<div style="position: fixed; top: 0">x</div>', '<div>x</div>'],
    ['drops handlers and scripts', '<img src="x" onerror="alert(1)"><script>alert(1)</script>', '<img src="x">'],
    ['drops frames and forms', '<iframe src="https://a.b"></iframe><form><input></form>y', 'y'],
    ['drops ids that the page relies on', '<i id="mainContentContainer">x</i>', '<i>x</i>'],
    ['drops addresses that run code', '<a href="javascript:alert(1)">x</a>', '<a>x</a>'],
  ])('%s', (_name, markup, safe) => {
    expect(sanitiseMarkup(markup)).toBe(safe);
  });
});

describe('a link in shown content', () => {
  it.each([
    ['https://example.com/x', { kind: 'browser', address: 'https://example.com/x' }],
    ['/hosts/browser/3', { kind: 'route', address: '/hosts/browser/3' }],
    ['//example.com', { kind: 'nowhere' }],
    ['/\\example.com', { kind: 'nowhere' }],
    ['file:///etc/passwd', { kind: 'nowhere' }],
    ['#', { kind: 'nowhere' }],
    ['#/hosts/index', { kind: 'own' }],
    ['blob:null/1', { kind: 'own' }],
  ])('%s', (href, target) => {
    expect(linkTarget(href)).toEqual(target);
  });
});
