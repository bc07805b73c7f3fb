import { expect, it } from 'vitest';
import { packages } from '../../world/screens/index';
import { mainPackage } from '../ui/UIWrapperUtil';
import { wanted } from './readyScreens';

it('readies only components that there are', () => {
  const { components } = packages.find(({ name }) => name === mainPackage)!;
  const names = new Set(components.map(({ name }) => name));
  expect(wanted.flatMap(Object.keys).filter((name) => !names.has(name))).toEqual([]);
});
