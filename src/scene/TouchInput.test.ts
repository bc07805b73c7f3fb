import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { pointer } from '../engine/pointer/Pointer';
import { stage } from '../engine/tree/Stage';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { frameClock } from '../foundation/FrameClock';
import { Rect } from '../foundation/Rect';
import { GComponent } from '../kit/GComponent';
import { GObject } from '../kit/GObject';
import { Scene } from './Scene';
import { Touchable } from './Touchable';
import { TouchInput } from './TouchInput';

let scene: Scene;
let input: TouchInput;
let log: string[];

beforeEach(() => {
  const ground = new GComponent();
  ground.setSize(stage.width, stage.height);
  ground.opaque = true;
  stage.addChild(ground.displayObject);
  scene = new Scene(ground);
  input = scene.root.addComponent(TouchInput);
  log = [];
  listen(input);
});

afterEach(() => void scene.root.dispose());

function listen(dispatcher: EventDispatcher, name = '') {
  for (const type of Object.values(TouchInput.Event)) {
    if (type === TouchInput.Event.Slide) continue;
    dispatcher.on(type, null, (_: TouchInput, ...values: number[]) => log.push([name + type, ...values].join(' ')));
  }
}

const listenToSlides = () =>
  input.on(TouchInput.Event.Slide, null, (_: TouchInput, dx: number, dy: number) => log.push(`slide ${dx} ${dy}`));
const heard = () => log.splice(0).join(', ');
const frame = 40;
const wait = (seconds: number) => {
  for (let left = seconds * 1000; left > 0; left -= frame) frameClock.step(Math.min(frame, left));
};

/** One finger: [seconds to wait, x] for each place it comes to, the last one being where it is lifted. */
function swipe(...places: [seconds: number, x: number][]): void {
  pointer.press(100, 100, 1);
  places.forEach(([seconds, x], i) => {
    wait(seconds);
    if (i < places.length - 1) pointer.move(x, 100, 1);
    else pointer.release(x, 100, 1);
  });
}

describe('gestures', () => {
  it.each<[string, [number, number][], boolean, string]>([
    ['a tap', [[0.3, 100]], true, 'touch_down, touch, touch_up'],
    ['a long press', [[0.6, 100]], true, 'touch_down, touch_up'],
    [
      'a press that trembles',
      [
        [0.1, 108],
        [0.1, 112],
      ],
      true,
      'touch_down, touch, touch_up',
    ],
    [
      'a slow step',
      [
        [0.3, 101],
        [0.1, 101],
      ],
      true,
      'touch_down, begin_drag, drag 1 0, end_drag 100 100, touch_up',
    ],
    [
      'a quick one',
      [
        [0.05, 110],
        [0.05, 120],
        [0.05, 130],
        [0.05, 130],
      ],
      true,
      'touch_down, begin_drag, drag 10 0, drag 10 0, end_drag 100 100, touch_up',
    ],
    [
      'a flick',
      [
        [0.02, 120],
        [0.03, 140],
      ],
      true,
      'touch_down, begin_drag, drag 20 0, slide 40 0, touch_up',
    ],
    ['a flick within a frame', [[0, 120]], true, 'touch_down, slide 20 0, touch_up'],
    [
      'a flick that nobody asks for',
      [
        [0.02, 140],
        [0.03, 140],
      ],
      false,
      'touch_down, begin_drag, drag 40 0, end_drag 100 100, touch_up',
    ],
    [
      'too slow for a flick',
      [
        [0.02, 140],
        [0.08, 140],
      ],
      true,
      'touch_down, begin_drag, drag 40 0, end_drag 100 100, touch_up',
    ],
  ])('%s', (_, places, hasSlides, expected) => {
    if (hasSlides) listenToSlides();
    swipe(...places);
    expect(heard()).toBe(expected);
  });

  it('follow one finger, wherever it goes', () => {
    pointer.press(100, 100, 1);
    pointer.press(300, 300, 2);
    pointer.move(350, 300, 2);
    pointer.release(350, 300, 2);
    expect(heard()).toBe('touch_down');
    pointer.move(160, 100, 1);
    pointer.leave(1);
    expect(heard()).toBe('begin_drag, drag 60 0, end_drag 100 100, touch_up');
    pointer.press(300, 300, 3);
    expect(heard()).toBe('touch_down');
    pointer.release(300, 300, 3);
  });

  it('end where the finger was seen last when the input is switched off, whatever other fingers do', () => {
    listenToSlides();
    pointer.press(100, 100, 1);
    pointer.move(140, 100, 1);
    pointer.move(600, 600, 2);
    input.enabled = false;
    expect(heard()).toBe('touch_down, begin_drag, drag 40 0, slide 40 0, touch_up');
    pointer.release(140, 100, 1);
    input.enabled = true;
    pointer.move(200, 100, 1);
    expect(heard()).toBe('');
  });

  it('may be ended by whoever hears of them', () => {
    input.on(TouchInput.Event.BeginDrag, null, () => {
      input.enabled = false;
    });
    swipe([0.3, 150], [0.1, 150]);
    expect(heard()).toBe('touch_down, begin_drag, end_drag 100 100, touch_up');
  });

  it('click a button at the end of a tap, but not of a drag', () => {
    const button = scene.root.container!.addChild(new GComponent());
    button.setSize(300, 300);
    button.opaque = true;
    const clicked = vi.fn();
    button.onClick(null, clicked);
    swipe([0.3, 130], [0.1, 130]);
    swipe([0.3, 130], [0.1, 100], [0, 100]);
    expect(clicked).not.toHaveBeenCalled();
    swipe([0.1, 100]);
    expect(clicked).toHaveBeenCalledTimes(1);
    // A slow thumb, which trembles.
    swipe([0.3, 102], [0.1, 101], [0, 101]);
    expect(clicked).toHaveBeenCalledTimes(2);
  });
});

describe('a touchable node', () => {
  it('is touched in its rectangle, and keeps the touch to itself', () => {
    const animal = new EventDispatcher();
    listen(animal, 'animal ');
    const node = scene.root.createChild();
    node.setPosition(400, 500);
    const touchable = node.addComponent(Touchable, animal);
    const rect = ({ x, y, width, height }: Rect) => [x, y, width, height];
    expect(rect(touchable.getTouchRect())).toEqual([325, 400, 150, 200]);
    touchable.setTouchArea(100, 0, 0, -150);
    scene.camera.x = 50;
    expect(rect(touchable.getTouchRect(new Rect(), true))).toEqual([325, 350, 100, 200]);
    const tap = (x: number, y: number) => {
      pointer.press(x, y);
      pointer.release(x, y);
      return heard();
    };
    expect(tap(280, 360)).toBe('animal touch_down, animal touch, animal touch_up');
    expect(tap(260, 360)).toBe('touch_down, touch, touch_up');
    touchable.enabled = false;
    expect(tap(280, 360)).toBe('touch_down, touch, touch_up');
    node.dispose();
    expect(animal.hasListener(TouchInput.Event.TouchDown)).toBe(false);
  });

  it.each<[string, [number, number][], string]>([
    [
      'a finger that moves on',
      [
        [0.1, 130],
        [0.3, 160],
        [0, 160],
      ],
      'touch_down, begin_drag, drag 30 0, drag 30 0, end_drag 100 100, touch_up',
    ],
    [
      'a finger that rests',
      [
        [0.25, 104],
        [0.1, 130],
        [0, 130],
      ],
      'touch_down, touch_up, animal touch_down, animal begin_drag, animal drag 4 0, animal drag 26 0, animal end_drag 100 100, animal touch_up',
    ],
    ['a tap', [[0.1, 100]], 'touch_down, touch, touch_up, animal touch_down, animal touch, animal touch_up'],
  ])('that waits for a finger to rest: %s', (_, places, expected) => {
    const animal = new EventDispatcher();
    listen(animal, 'animal ');
    const node = scene.root.createChild();
    node.setPosition(100, 100);
    node.addComponent(Touchable, animal).getComponent(TouchInput)!.restTime = 0.2;
    swipe(...places);
    expect(heard()).toBe(expected);
  });

  it('says so when it has nowhere to put its rectangle', () => {
    const complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
    scene.root.createChild(new GObject()).addComponent(Touchable);
    expect(complaint).toHaveBeenCalledWith('add touchable error: a leaf node');
    complaint.mockRestore();
  });
});
