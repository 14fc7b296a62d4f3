import { describe, expect, it } from 'vitest';
import { serverAddress } from './server-address';

describe('the address of a host’s Grafana page', () => {
  it.each([
    ['/grafana/d/1?from=now%2Fd', 'https://monitoring.test/grafana/d/1?from=now%2Fd'],
    ['https://monitoring.test/grafana/d/1', 'https://monitoring.test/grafana/d/1'],
    ['https://other.test/grafana/d/1', ''],
    ['//other.test/', ''],
    ['http://monitoring.test/', ''],
    ['javascript:alert(1)', ''],
    ['', ''],
    [undefined, ''],
  ])('%j', (url, address) => expect(serverAddress(url, 'https://monitoring.test')).toBe(address));

  it('keeps the path of a server that lies below one', () =>
    expect(serverAddress('/grafana/d/1', 'https://tools.test/monitoring')).toBe(
      'https://tools.test/monitoring/grafana/d/1',
    ));
});
