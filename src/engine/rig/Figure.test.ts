/*
 * Runs a Figure through its actions by stepping the frame clock by hand, and checks when it says
 * that it stopped, which pose it shows and how often that changes. Each test gets a new figure of
 * the walker fixture on the shared stage, with a mock that counts "stopped". Poses are read as the
 * corner positions in the figure's triangles, after `draw` has been called. The last test needs no
 * figure and checks the bone matrices of a Skeleton alone.
 */
import { afterEach, beforeEach, describe, expect, it, type Mock, vi } from 'vitest';
import { walker } from '../../../tests/fixtures/walker';
import { frameClock } from '../../foundation/FrameClock';
import { Sprite } from '../tree/Sprite';
import { stage } from '../tree/Stage';
import { Figure } from './Figure';
import { Skeleton } from './Skeleton';

let figure: Figure;
let stopped: Mock<() => void>;

beforeEach(() => {
  figure = stage.addChild(new Figure({ file: walker(), texture: null }));
  figure.pos(300, 600);
  stopped = vi.fn<() => void>();
  figure.on(Figure.STOPPED, null, stopped);
});

// The stage outlives the test, so the figure has to leave it.
afterEach(() => figure.destroy());

const step = (seconds: number) => frameClock.step(seconds * 1000);
/** Where the corners of a slot's picture stand now: x and y of the first, and so on. */
function place(slot: string): number[] {
  figure.draw();
  const index = figure.rig.file.slots.findIndex((one) => one.name === slot);
  // Each slot owns eight numbers, in the order of the file's slots. They are rounded to hundredths
  // because they are stored with single precision and would rarely equal a plain number.
  const corners = figure.view.triangles.positions.slice(index * 8, index * 8 + 8);
  return [...corners].map((value) => Math.round(value * 100) / 100);
}

describe('"stopped"', () => {
  it('comes once at the end of a one-time action, also unseen and off the stage', () => {
    // The ways to hide add up: the figure is still far to the side when it is taken off the stage
    // in the third round.
    for (const hide of [() => {}, () => figure.pos(9000, 0), () => figure.removeSelf()]) {
      stopped.mockClear();
      hide();
      figure.play('jump', false);
      // A jump lasts about half a second, so it is still going on here and long over after the
      // next step.
      step(0.49);
      expect([stopped.mock.calls.length, figure.playing]).toEqual([0, 'jump']);
      step(5);
      expect([stopped.mock.calls.length, figure.playing]).toEqual([1, null]);
      // Nothing plays any more, so this stop must not be told a second time.
      figure.stop();
      step(1);
      expect(stopped).toHaveBeenCalledTimes(1);
    }
  });

  it('never comes from a loop, nor when another action takes its place, but when code stops it', () => {
    figure.play('walk', true);
    step(10);
    figure.play('jump', false);
    figure.play('idle', true);
    step(10);
    expect(stopped).not.toHaveBeenCalled();
    figure.stop();
    expect(stopped).toHaveBeenCalledTimes(1);
  });

  it('may start the next action, which then has its whole time', () => {
    // Only the first "stopped" starts another jump; without that limit the jumps would never end.
    stopped.mockImplementationOnce(() => figure.play('jump', false));
    figure.play('jump', false);
    // The first jump ends within this one long step. The second begins afresh with none of the
    // time left over: it still runs 0.4 seconds later and is over after 0.6.
    step(3);
    expect(figure.playing).toBe('jump');
    step(0.4);
    expect(figure.playing).toBe('jump');
    step(0.2);
    expect([stopped.mock.calls.length, figure.playing]).toEqual([2, null]);
  });
});

it('goes on with a loop that is asked for again, and ignores what it cannot play', () => {
  figure.play('walk', true);
  step(0.25);
  const stride = place('back-left');
  figure.play('walk', true);
  figure.play('swim', true);
  figure.play(99, true);
  expect([figure.playing, place('back-left')]).toEqual(['walk', stride]);
  // The third argument starts the action anew even though it is playing, and an action may also be
  // named by its index.
  figure.play(figure.actions.indexOf('walk'), true, true);
  expect(place('back-left')).not.toEqual(stride);
});

it('counts its rate, and holds everything while paused', () => {
  figure.playbackRate = 0.5;
  figure.play('jump', false);
  step(0.5);
  // At half the rate, half a second is a quarter of a second of the jump, where the body is 40
  // units up; y grows downwards.
  expect(place('body')[1]).toBe(-60 - 32 - 40);
  figure.pause();
  step(9);
  figure.resume();
  // The nine paused seconds don't count. With 0.5 + 0.49 seconds at half the rate the jump is at
  // 0.495, and the next step takes it past its end to 0.505.
  step(0.49);
  expect(figure.playing).toBe('jump');
  step(0.02);
  expect(figure.playing).toBeNull();
});

it('moves only while it can be seen, and shows the right pose when it comes back', () => {
  const page = stage.addChild(new Sprite());
  page.addChild(figure).play('walk', true);
  const still = place('back-left');
  // Each way hides the page by itself: far to the side, squeezed to nothing, or invisible. The
  // walk goes on for 0.25 seconds each time while the corners stay as they were.
  for (const hide of [() => page.pos(-2000, 0), () => page.pos(0, 0).scale(0, 0), () => (page.visible = false)]) {
    hide();
    step(0.25);
    expect(place('back-left')).toEqual(still);
  }
  // Mirrored, the page puts the figure at 600 - 300 = 300, so it is in the picture again.
  page.scale(-1, 1).pos(600, 0).visible = true;
  step(0.5);
  expect(place('back-left')).not.toEqual(still);
  page.removeSelf();
  const left = place('back-left');
  step(0.3);
  expect(place('back-left')).toEqual(left);
  stage.addChild(page);
  step(0.25);
  // Since the walk began 0.75 + 0.5 + 0.3 + 0.25 = 1.8 seconds have passed, and at that time the
  // slot stands as it did at the start. A walk that had merely been held while unseen would be
  // elsewhere.
  expect(place('back-left')).toEqual(still);
  page.destroy();
});

it.each([
  ['in each picture while it does something once', 'jump', false, 12],
  ['30 times a second in a loop', 'walk', true, 6],
  ['15 times a second while it only breathes', 'idle', true, 3],
] as const)('changes its pose %s', (_, action, loop, expected) => {
  figure.play(action, loop);
  // Thirteen poses give twelve pairs of neighbours, a fifth of a second in all: 12 changes at 60 a
  // second, 6 at 30 and 3 at 15.
  const poses = Array.from({ length: 13 }, () => {
    step(1 / 60);
    return place('body').join() + place('back-left').join();
  });
  const changes = poses.filter((pose, i) => i > 0 && pose !== poses[i - 1]).length;
  // One change more or less is allowed, as the first and last may fall just inside or outside the
  // time looked at.
  expect(Math.abs(changes - expected)).toBeLessThan(2);
});

it('keeps the skin that code has chosen until the first one is asked for', () => {
  // The closed eye's picture begins one unit further left than the open one's.
  const [open, closed] = [68, 67];
  const eye = () => place('eye')[0];
  const blink = () => {
    // Starting afresh puts both looks at the same times of the action: at its beginning, and 1.65
    // seconds later, when it shows the closed eye.
    figure.play('idle', true, true);
    const seen = [eye()];
    step(1.65);
    return [...seen, eye()];
  };
  expect(blink()).toEqual([open, closed]);
  figure.showSkin('eye', 'close');
  expect(blink()).toEqual([closed, closed]);
  figure.showSkin('eye', null);
  // A slot without a skin keeps its eight numbers, all zero, so that it shrinks to a point.
  expect(place('eye')).toEqual(Array(8).fill(0));
  // The open eye is the slot's first skin: asking for it gives the choice back to the action, and
  // the blink returns.
  figure.showSkin('eye', 'open');
  expect(blink()).toEqual([open, closed]);
});

it('tells filters how far its pictures reach, also in the middle of a jump', () => {
  const top = () => {
    figure.draw();
    return Math.round(figure.view.getLocalBounds().minY);
  };
  const standing = top();
  figure.play('jump', false);
  step(0.25);
  expect(top()).toBe(standing - 40);
});

it('places bones through their parents, in whatever order they are listed', () => {
  const file = walker();
  // Children come before their parents here, so working through the list in order would use
  // matrices that aren't there yet.
  file.bones = [
    { name: 'tip', parent: 'arm', x: 10, y: 0 },
    { name: 'arm', parent: 'base', x: 5, y: 0, rotation: 90 },
    { name: 'base', x: 100, y: 0, scaleX: 2 },
  ];
  file.slots = [{ name: 'tip', bone: 'tip', skin: null, skins: {} }];
  const skeleton = new Skeleton(file);
  // This is the index where the bone's matrix begins; its fifth and sixth numbers are the
  // position. The base doubles x, so the arm stands at 100 + 5 * 2 = 110. Turned by 90 degrees,
  // the arm points along y, which the base doesn't stretch, so the tip is 10 further down and not
  // 20.
  const at = skeleton.slots[0].matrix;
  // 5 along the stretched base, then 10 down along the turned arm.
  expect([skeleton.matrices[at + 4], skeleton.matrices[at + 5]]).toEqual([110, expect.closeTo(10)]);
});
