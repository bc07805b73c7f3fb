/*
 * Tests how the camera slides, jumps and is dragged between pages, and what it tells on the way.
 * Each test gets a new scene with a slider on its camera, and its pages are mostly glues on that
 * same camera, 720 apart. The slider's arrivals and the glues' focus changes go into one log, so
 * the tests check their order as well as their number.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { replaceCfg } from '../foundation/Cfg';
import { guideSlot } from '../ui/services';
import { CameraGlue } from './CameraGlue';
import { CameraSlider } from './CameraSlider';
import { makeScene, pass } from './fixture';
import type { Scene } from './Scene';

let scene: Scene;
let slider: CameraSlider;
let log: string[];

beforeEach(() => {
  scene = makeScene();
  slider = scene.camera.addComponent(CameraSlider);
  log = [];
  slider.on(CameraSlider.Event.Focus, null, (glue: CameraGlue) => log.push(`at ${page(glue)}`));
});

afterEach(() => {
  // Both are global, so a guide or configuration left behind would bind the pages of later tests.
  guideSlot.fill(null);
  replaceCfg(null);
});

/** Pages are 720 wide, like the stage. */
const page = (glue: CameraGlue) => (glue.x - 360) / 720;
const centreOf = (index: number) => 360 + 720 * index;

function addPage(index: number): CameraGlue {
  const glue = scene.camera.addComponent(CameraGlue, centreOf(index), 640);
  glue.on(CameraGlue.Event.FocusChanged, null, (one: CameraGlue, on: boolean) => log.push(`${page(one)} ${on}`));
  return glue;
}

function addPages(count: number): CameraGlue[] {
  const glues = Array.from({ length: count }, (_, i) => addPage(i));
  // Long enough for the slider to settle on the first page; the log is then emptied so that tests
  // hear only what they cause.
  pass(0.4);
  log.length = 0;
  return glues;
}

/**
 * Empties the log as it reads it, so each check sees only what came since the last one.
 */
const heard = () => log.splice(0).join(', ');
const state = () => [slider.curIndex, slider.camera.centerX];

describe('the slider', () => {
  it('goes to the first page that comes, and stays there', () => {
    addPage(1);
    addPage(2);
    addPage(0);
    // Brackets the arrival between 0.28 and 0.32 seconds. Page 1 came first and gets the camera;
    // its index is 1 because page 0, added later, is sorted in before it.
    pass(0.28);
    expect(heard()).toBe('');
    pass(0.04);
    expect([heard(), state()]).toEqual(['1 true, at 1', [1, centreOf(1)]]);
  });

  it('leaves the old page at once and focuses the new one on arrival, then calls back', () => {
    addPages(3);
    slider.slideTo(2, () => log.push('done'));
    expect(heard()).toBe('0 false');
    pass(0.1);
    const [, x] = state();
    // Past 1080 after 0.1 seconds, the camera has done over half of its way from 360 to 1800, so
    // the slide is fastest early on.
    expect(x).toBeGreaterThan(centreOf(1));
    pass(0.24);
    expect([heard(), state()]).toEqual(['2 true, at 2, done', [2, centreOf(2)]]);
    // A slide to the current page only calls back, and slideNext on the last page does nothing.
    slider.slideTo(2, () => log.push('here already'));
    slider.slideNext();
    pass(0.4);
    expect([heard(), state()]).toEqual(['here already', [2, centreOf(2)]]);
  });

  it('drops what a newer slide, a jump or a finger overtakes', () => {
    addPages(4);
    const late = vi.fn();
    slider.slideTo(1, late);
    pass(0.1);
    slider.slideTo(2, late);
    pass(0.1);
    slider.jumpTo(3);
    // A slide tells the page it leaves at once, even one it never reached. A jump focuses the new
    // page first and tells the old one after.
    expect(heard()).toBe('0 false, 1 false, 3 true, at 3, 2 false');
    slider.slidePrev();
    pass(0.1);
    // The finger stops the slide to page 2. The index has changed already, but without an arrival
    // neither the page nor the callback hears of it.
    slider.drag(5);
    pass(0.4);
    expect([late.mock.calls.length, heard(), slider.curIndex]).toEqual([0, '3 false', 2]);
  });

  it('tells once of its arrival, also when a finger has held it up on the way', () => {
    addPages(2);
    slider.slideNext();
    pass(0.1);
    // The first round catches a slide on its way and lets it arrive; the second nudges a page at
    // rest, which comes back without telling again.
    for (const told of ['0 false, 1 true, at 1', '']) {
      slider.drag(1);
      slider.endDrag(640);
      pass(0.4);
      expect([heard(), state()]).toEqual([told, [1, centreOf(1)]]);
    }
  });

  it('has the new place built before it tells of a jump', () => {
    const [, , far] = addPages(9).slice(6);
    const built = vi.fn(() => null);
    scene.projector.addPlaceholder(centreOf(8), 0, 100, 100).setCallback(built);
    // Checked inside the listener, because after the jump it would no longer show which came
    // first.
    far.on(CameraGlue.Event.FocusChanged, null, () => expect(built).toHaveBeenCalled());
    slider.jumpTo(8);
    expect(heard()).toBe('8 true, at 8, 0 false');
    // An index beyond the last page is ignored, not cut down to 8.
    slider.jumpTo(99);
    expect([heard(), slider.curIndex]).toEqual(['', 8]);
  });

  it('keeps to the first two pages while the first guide runs', () => {
    addPages(4);
    replaceCfg({ GuideName: { Active: 'first' } as never });
    guideSlot.fill({ checkIsGuiding: (name) => name === 'first' });
    slider.slideTo(3);
    pass(0.4);
    slider.slideNext();
    pass(0.4);
    expect(state()).toEqual([1, centreOf(1)]);
    // Only slides are held back by the guide; a jump still reaches page 3.
    slider.jumpTo(3);
    expect(slider.curIndex).toBe(3);
  });

  it('does nothing without pages', () => {
    const late = vi.fn();
    slider.slideTo(0, late);
    slider.jumpTo(1);
    slider.drag(100);
    slider.endDrag(600);
    pass(0.4);
    // Without pages the index is -1, and the camera stays at 360.
    expect([late.mock.calls.length, state()]).toEqual([0, [-1, 360]]);
  });
});

describe('a drag', () => {
  // With a page of 720 and a minDist of 640, 80 is enough to turn the page. The tiny first step
  // counts for 38 / 720, so a step of 80 less that lands exactly on the limit.
  it.each([
    ['far enough to the next page', [200], 640, 1],
    ['exactly far enough', [80 - 38 / 720], 640, 1],
    ['not far enough', [60], 640, 0],
    ['there and a little back', [400, -50], 640, 1],
    ['over the left end', [-300], 640, 0],
  ])('%s', (_, steps, minDist, expected) => {
    addPages(3);
    // The first step away from an end hardly counts, so a tiny one goes before.
    slider.drag(1);
    for (const step of steps) slider.drag(step);
    slider.endDrag(minDist);
    pass(0.4);
    expect(state()).toEqual([expected, centreOf(expected)]);
  });

  it('gives way beyond the ends, but never by more than 38', () => {
    addPages(2);
    slider.drag(-360);
    // Beyond an end, a step is scaled by 38 / 720: 360 * 38 / 720 = 19.
    expect(slider.camera.centerX).toBe(360 - 19);
    for (let i = 0; i < 9; i += 1) slider.drag(-700);
    expect(slider.camera.centerX).toBe(360 - 38);
    slider.jumpTo(1);
    slider.drag(5000);
    expect(slider.camera.centerX).toBe(centreOf(1) + 38);
  });
});

describe('pages that come and go', () => {
  it('leave the camera where it is, unless its own page goes', () => {
    const glues = addPages(4);
    slider.slideTo(2);
    pass(0.4);
    heard();
    // With page 0 gone, page 2 moves up to index 1 while the camera stands still; adding it again
    // restores index 2.
    glues[0].dispose();
    expect([state(), heard()]).toEqual([[1, centreOf(2)], '']);
    addPage(0);
    expect([state(), heard()]).toEqual([[2, centreOf(2)], '']);
    glues[2].dispose();
    expect(heard()).toBe('2 false');
    pass(0.4);
    // Page 3 has taken over index 2, so the index stays while the camera moves on.
    expect([state(), heard()]).toEqual([[2, centreOf(3)], '3 true, at 3']);
  });

  it('tell of themselves also when they move, in every state', () => {
    const node = scene.root.createChild();
    const told = vi.fn();
    const glue = node.addComponent(CameraGlue, 10, 20);
    for (const event of [CameraGlue.Event.PosChanged, CameraGlue.Event.RemoveGlue])
      node.onBubble(event, () => told(event));
    glue.setOffset(10, 20);
    node.localX = 5;
    expect(told).not.toHaveBeenCalled();
    // From here: disabling tells of the removal, the move to 6 is not heard, the new offset is
    // told even while disabled, and the move to 7 is told once enabled, giving x = 7 + 11 = 18.
    // Disposing tells of the removal again, and the move to 8 goes unheard.
    glue.enabled = false;
    glue.dynamic = true;
    node.localX = 6;
    glue.offsetX = 11;
    glue.enabled = true;
    node.localX = 7;
    expect([glue.x, glue.y]).toEqual([18, 20]);
    glue.dispose();
    node.localX = 8;
    expect(told.mock.calls.flat()).toEqual([
      'camera_glue_remove',
      'camera_glue_pos',
      'camera_glue_pos',
      'camera_glue_remove',
    ]);
  });
});
