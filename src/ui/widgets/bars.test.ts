/*
 * Checks two progress widgets on components from the kit's fixtures. The gliding bar is driven by
 * `pass`, so each expected value belongs to an exact moment of its motion; the wrapper is checked
 * by the width of the part it stretches.
 */
import { expect, it } from 'vitest';
import type { ComponentDef } from '../../../world/format/screen';
import { makeComponent, makePackage } from '../../kit/fixture';
import { UIPackage } from '../../kit/UIPackage';
import { pass } from '../fixture';
import { MoveProgressBar } from './MoveProgressBar';
import { ProgressBarWrapper } from './ProgressBarWrapper';

it('glides from where it stands to each new value, and shows the first one at once', () => {
  const bar = makeComponent({ kind: 'progress' }).asProgress!;
  const wrapper = new MoveProgressBar();
  wrapper.init(bar);
  wrapper.max = 200;
  wrapper.value = 50;
  expect([bar.value, bar.max]).toEqual([50, 200]);
  wrapper.value = 150;
  pass(0.15);
  expect(bar.value).toBeCloseTo(100);
  // Again the target of the motion: it goes on as if nobody had said so.
  wrapper.value = 150;
  pass(0.06);
  expect(bar.value).toBeCloseTo(120);
  // A glide takes 0.3 seconds whatever its length: 0.21 of them led from 50 to 120, and half of
  // the next one leads from 120 to 60.
  wrapper.value = 0;
  pass(0.15);
  expect(bar.value).toBeCloseTo(60);
  wrapper.setValueWithoutAnim(10);
  pass(1);
  expect(bar.value).toBe(10);
  wrapper.value = 150;
  wrapper.destroy();
  pass(1);
  expect(bar.value).toBe(10);
});

const box = { x: 0, y: 0, width: 200, height: 20 };
const mask = { name: 'bar', width: 200, children: [{ type: 'graph', name: 'mask', ...box }] } as ComponentDef;

it.each([
  ['a picture', { type: 'loader', name: 'bar', ...box }],
  ['a mask inside', { type: 'component', name: 'bar', of: 'bar', ...box }],
] as const)('fills %s', (_, bar) => {
  const pack = makePackage([mask, { name: 'progress', children: [{ ...bar }] }]);
  const root = UIPackage.createObject(pack.name, 'progress')!.asCom!;
  const shown = root.getChild('bar')!.asCom?.getChild('mask') ?? root.getChild('bar')!;
  const wrapper = new ProgressBarWrapper();
  wrapper.init(root);
  // At full width 200, 0.50005 would come to 100.01 and yet leaves exactly 100. What exceeds 1
  // fills the bar, and what is no number empties it.
  const widths = [0.5, 0.50005, 2, 'nothing'].map((progress) => {
    wrapper.progress = progress as number;
    return shown.width;
  });
  expect(widths).toEqual([100, 100, 200, 0]);
  wrapper.barUrl = 'ui://Some/bar';
  expect(wrapper.barUrl).toBe(bar.type === 'loader' ? 'ui://Some/bar' : undefined);
});
