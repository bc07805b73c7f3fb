import { expect, it } from 'vitest';
import { stage } from '../engine/tree/Stage';
import { StageLayer } from './StageLayer';
import { UISize } from './UISize';
import { URect } from './URect';
import { UVec2 } from './UVec2';

it('places by a fraction of the parent and an offset', () => {
  expect(UVec2.absPos(new UVec2(1, 12, 0, 28), 100, 40)).toEqual({ x: 112, y: 28 });
  expect(UVec2.absPos({ sy: 0.5 }, 100, 40)).toEqual({ x: 0, y: 20 });
  expect(UVec2.top(7, 0.5)).toEqual({ sx: 0, x: 0, sy: 0.5, y: 7 });
  expect(new URect(0, 0, 0, 0, 1, 0, 1).toJson({ own: 1 })).toEqual({
    ...{ own: 1, sx: 0, rx: 0, sy: 0, ry: 0, sw: 1, rw: 0, sh: 1, rh: 0 },
  });
});

it('turns design lengths into those of the device and back', () => {
  UISize.setRealResolution(1080, 1920);
  expect([UISize.fontSize(20), UISize.ux(0.5, 10), UISize.rx(540), UISize.uWidth(0.5)]).toEqual([30, 555, 360, 540]);
  expect(UISize.calcAbsPos(0.5, 10, 0, 0)).toEqual({ x: 550, y: 0 });
  UISize.setRealResolution(720, 1280);
});

it('makes the layers of the stage once, in their order', () => {
  const ui = StageLayer.ui;
  expect(stage.children.slice(-3)).toEqual([StageLayer.scene, ui, StageLayer.top]);
  expect(StageLayer.ui).toBe(ui);
});
