import { expect, it } from 'vitest';
import { Stage } from './Stage';

it.each([
  ['width', 360, 780, [720, 1560], [0, 0, 360, 780]],
  ['width', 768, 1024, [720, 960], [0, 0, 768, 1024]],
  ['all', 768, 1024, [720, 1280], [96, 0, 576, 1024]],
  ['all', 360, 780, [720, 1280], [0, 70, 360, 640]],
] as const)('fits by "%s" into %i × %i', (mode, width, height, size, area) => {
  const stage = new Stage();
  stage.fit(width, height);
  stage.scaleMode = mode;
  const { x, y, width: across, height: down } = stage.screenArea;
  expect([
    [stage.width, stage.height],
    [x, y, across, down],
  ]).toEqual([size, area]);
});
