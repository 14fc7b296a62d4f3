import { expect, it } from 'vitest';
import { fileAddress } from './file-address';

it.each([
  ['/home/ada/customAssets/favicon.png', 'file:///home/ada/customAssets/favicon.png'],
  ['/home/ada/100% #1/favicon.png', 'file:///home/ada/100%25%20%231/favicon.png'],
  ['C:\\Users\\Ada Lovelace\\favicon.png', 'file:///C:/Users/Ada%20Lovelace/favicon.png'],
  ['\\\\server\\profiles\\favicon.png', 'file://server/profiles/favicon.png'],
])('%s', (path, address) => expect(fileAddress(path)).toBe(address));
