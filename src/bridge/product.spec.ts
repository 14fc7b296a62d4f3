import { expect, it } from 'vitest';
import packageDescription from '../../package.json';
import { product } from './product';

it('names the version under which the package is built', () => {
  expect(product.version).toBe(packageDescription.version);
});
