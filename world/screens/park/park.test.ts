import { expect, it } from 'vitest';
import type { ComponentDef } from '../../format/screen';
import { pages } from '../../tables/pages';
import type { LevelPicture, PageTheme } from '../../tables/types';
import { findComponent } from '../check';
import { gameUi } from '../game';
import { packages } from '../index';

const { building } = pages.SceneCfg;
const page = (theme: string): ComponentDef => findComponent((building[theme] as PageTheme).res, packages, gameUi)!.def;

it('every page of the park is drawn, and its walkers find their place between the markers', () => {
  const themes = Object.keys(building).filter((key) => key.startsWith('theme_'));
  expect(themes.length).toBeGreaterThan(18);
  for (const theme of themes) {
    const names = page(theme).children.map(({ name }) => name);
    expect(names.indexOf('sys_split_z0'), theme).toBeGreaterThan(0);
    expect(names.indexOf('sys_split_z1'), theme).toBeGreaterThan(names.indexOf('sys_split_z0'));
  }
});

it('pictures that follow a building level reach the loader that shows them', () => {
  for (const { type, theme, element = [] } of building.layout) {
    for (const { name, theme: stages } of element) {
      const path = name.split('.');
      const last = path.pop();
      let def = page(theme);
      for (const step of path) {
        const child = def.children.find((one) => one.name === step);
        expect(child?.type, `${name} at ${step}`).toBe('component');
        if (child?.type === 'component') def = findComponent(child.of, packages, gameUi)!.def;
      }
      expect(def.children.find((one) => one.name === last)?.type, name).toBe('loader');
      if (type !== 2) expect((building[stages] as LevelPicture[])[0].minLv).toBe(1);
    }
  }
});

it('nothing reaches over the left edge of a page, where its neighbour would cut it off', () => {
  const tall = packages.flatMap((pack) => pack.components).filter(({ height }) => height === 1600);
  const over = tall
    .filter(({ name }) => name !== 'GatePage')
    .flatMap(({ name, children }) => children.map((child) => ({ page: name, ...child })))
    .filter(({ x }) => x < 0)
    .map(({ page, x }) => `${page}: ${x}`);
  expect(tall.length).toBeGreaterThan(18);
  expect(over).toEqual([]);
});
