import type { Certificate } from 'electron';
import { describe, expect, it, vi } from 'vitest';
import { isGrafanaPage, needsAuthorization, withAuthorization, withoutFrameOptions } from './authorised-request';
import { CertificateTrust } from './certificate-trust';
import { isOwnPage } from './sender-guard';

vi.mock('electron', () => ({}));

describe('the key', () => {
  it.each([
    [true, 'https://mon.example', 'https://mon.example/grafana/d/1'],
    [true, 'https://MON.example:443', 'https://mon.example/grafana/d/1'],
    [true, 'https://mon.example/base', 'https://mon.example/base/grafana/d/1'],
    [true, 'https://mon.example', 'https://mon.example/map/getHostAndServiceStateSummaryIcon/16/0.png'],
    [false, 'https://mon.example', 'https://mon.example/hosts/index.json'],
    [false, 'https://mon.example', 'https://mon.example.evil/grafana/'],
    [false, 'https://mon.example', 'https://mon.example@evil.example/grafana/'],
    [false, 'https://mon.example', 'http://mon.example/grafana/'],
    [false, 'https://mon.example', 'https://mon.example:8443/grafana/'],
    [false, 'https://mon.example/base', 'https://mon.example/basement/grafana/'],
    [false, '', 'https://mon.example/grafana/'],
  ])('%s: server %j, request %s', (expected, server, request) => {
    expect(needsAuthorization(request, server)).toBe(expected);
  });

  it('replaces the header of the request, however it is written', () => {
    expect(withAuthorization({ authorization: 'Basic x', Accept: '*/*' }, 'X-VTX-API k')).toEqual({
      Accept: '*/*',
      Authorization: 'X-VTX-API k',
    });
  });
});

it('lets only Grafana pages of the server into frames', () => {
  expect(isGrafanaPage('https://mon.example/grafana/d/1', 'https://mon.example')).toBe(true);
  expect(isGrafanaPage('https://other.example/grafana/d/1', 'https://mon.example')).toBe(false);
  expect(withoutFrameOptions({ 'x-frame-options': ['deny'], Server: ['x'] })).toEqual({ Server: ['x'] });
});

describe('certificate question', () => {
  const certificate = (fingerprint: string) => ({ fingerprint, issuerName: 'Own' }) as Certificate;

  it('is asked once for each certificate and server', async () => {
    const ask = vi.fn(async () => true);
    const trust = new CertificateTrust(ask);
    const check = (address: string, print = 'a') =>
      trust.isTrusted(address, 'ERR_CERT_AUTHORITY_INVALID', certificate(print));
    const answers = [check('https://mon.example/a'), check('https://mon.example/b'), check('wss://mon.example/push')];
    expect(await Promise.all(answers)).toEqual([true, true, true]);
    expect(ask).toHaveBeenCalledTimes(1);
    await check('https://mon.example/a', 'b');
    await check('https://mon.example:8443/a');
    expect(ask).toHaveBeenCalledTimes(3);
  });

  it('is asked again at the next sign-in after a refusal, never after trust', async () => {
    const answers = [false, true];
    const ask = vi.fn(async () => answers.shift() ?? false);
    const trust = new CertificateTrust(ask);
    const check = () => trust.isTrusted('https://mon.example/a', 'ERR_CERT_AUTHORITY_INVALID', certificate('a'));
    expect([await check(), await check()]).toEqual([false, false]);
    trust.forgetRefusals();
    expect(await check()).toBe(true);
    trust.forgetRefusals();
    expect(await check()).toBe(true);
    expect(ask).toHaveBeenCalledTimes(2);
  });

  it('is never asked for the download server', async () => {
    const ask = vi.fn(async () => true);
    const trust = new CertificateTrust(ask, 'https://downloads.example');
    expect(await trust.isTrusted('https://downloads.example/x', 'ERR', certificate('a'))).toBe(false);
    expect(ask).not.toHaveBeenCalled();
  });
});

it('hears only the top frame of our own pages', () => {
  const pages = {
    main: 'file:///app/index.html',
    widget: 'file:///app/widget.html',
    licenses: 'file:///app/licenses.html',
  };
  const hears = (url: string, parent: unknown = null) => isOwnPage({ url, parent }, pages);
  expect([hears('file:///app/index.html#/x'), hears('file:///app/widget.html')]).toEqual([true, true]);
  expect([hears('file:///app/index.html', {}), hears('https://evil.example/index.html')]).toEqual([false, false]);
  expect([hears('file:///app/licenses.html'), isOwnPage(null, pages)]).toEqual([false, false]);
});
