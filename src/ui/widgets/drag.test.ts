/*
 * Drives the drag managers with the pointer and the frame clock, and TouchMgr with touches as a
 * host reports them. The objects hang under UiRoot on the stage, so hits and global coordinates
 * come from the tree. The managers are single instances that outlive a test: afterEach empties
 * only the root, so each test ends its own drags and takes back its own listeners.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { pointer } from '../../engine/pointer/Pointer';
import { stage } from '../../engine/tree/Stage';
import { frameClock } from '../../foundation/FrameClock';
import { GComponent } from '../../kit/GComponent';
import { GObject } from '../../kit/GObject';
import { UiRoot } from '../../kit/UiRoot';
import { Platform } from '../../platform/Platform';
import { pass } from '../fixture';
import { DragDropManager } from './DragDropManager';
import { DragManager } from './DragManager';
import { TouchMgr } from './TouchMgr';

Platform.init({ createRankPolicy: () => null });
stage.addChild(UiRoot.inst.displayObject);

afterEach(() => {
  vi.restoreAllMocks();
  UiRoot.inst.removeChildren();
});

function place<T extends GObject>(object: T, x: number, y: number): T {
  UiRoot.inst.addChild(object);
  object.setXY(x, y);
  object.setSize(100, 100);
  object.displayObject.opaque = true;
  return object;
}

it('follows the pointer, the slower the larger its factor', () => {
  const [object, moved, ended] = [place(new GObject(), 0, 0), vi.fn(), vi.fn()];
  object.displayObject.on(DragManager.DRAG_MOVE, null, moved);
  object.displayObject.on(DragManager.DRAG_END, null, ended);
  DragManager.inst.trackFactor = 0;
  pointer.press(0, 0);
  DragManager.inst.startDrag(object);
  pointer.move(100, 50);
  // A step of 20 covers a fifth of the way: 20 of 100 across and 10 of 50 down.
  frameClock.step(20);
  expect([object.x, object.y]).toEqual([20, 10]);
  frameClock.step(500);
  expect([object.x, object.y, moved.mock.calls.length]).toEqual([100, 50, 2]);
  // The half unit that is left is too little to move for, so no further DRAG_MOVE comes either.
  pointer.move(100.5, 50);
  frameClock.step(20);
  expect([object.x, moved.mock.calls.length]).toEqual([100, 2]);
  pointer.release(300, 50);
  pass(1);
  expect([object.x, ended.mock.calls.length]).toEqual([100, 1]);
});

it('drops on the first object upwards that waits for it', () => {
  const { inst } = DragDropManager;
  const [basket, dropped] = [place(new GComponent(), 300, 300), vi.fn()];
  // `place` hangs the child under the root first; addChild moves it, so its 0, 0 counts from the
  // basket. The release then hits the child, and DROP has to climb to its parent.
  basket.addChild(place(new GObject(), 0, 0));
  basket.displayObject.on(DragDropManager.DROP, null, (data) => dropped(data));
  pointer.press(10, 10);
  inst.startDrag(null, 'ui://Some/bone', 'bone');
  expect([inst.dragging, inst.dragAgent.x, inst.source.icon]).toEqual([true, 10, 'ui://Some/bone']);
  pointer.release(350, 350);
  expect([dropped.mock.calls, inst.dragging]).toEqual([[['bone']], false]);

  const fossil = new GObject();
  inst.startDrag(fossil, '', 'fossil');
  // This alone doesn't end the carrying: the fossil hangs in the agent until cancel, after which a
  // release drops nothing.
  inst.stopDrag();
  expect([inst.dragging, fossil.parent]).toEqual([true, inst.dragAgent]);
  inst.cancel();
  pointer.release(350, 350);
  expect([inst.dragging, fossil.parent, dropped.mock.calls.length]).toEqual([false, null, 1]);
});

it('calls what lies under a finished touch of the host, whoever closes meanwhile', () => {
  const info = vi.spyOn(Platform.inst, 'getDeviceInfo');
  const { me } = TouchMgr;
  me.handleTouchEnd([{ clientX: 0, clientY: 0 }]);
  expect(info).not.toHaveBeenCalled();
  info.mockReturnValue({ windowWidth: 360, windowHeight: 640 } as ReturnType<typeof Platform.inst.getDeviceInfo>);

  const heard: string[] = [];
  const first = place(new GObject(), 200, 100);
  const second = place(new GObject(), 250, 150);
  // Anchored at its middle, it reaches from 200, 100 to 300, 200, just where the first one lies.
  second.setPivot(0.5, 0.5, true);
  me.registerListeners(first, () => {
    heard.push('first');
    me.unRegisterListeners(first);
  });
  me.registerListeners(second, () => heard.push('second'));
  me.registerListeners(second, () => heard.push('again'));
  // The lower right corner of both.
  me.handleTouchEnd([{ clientX: 150, clientY: 100 }]);
  expect(heard.splice(0)).toEqual(['first', 'second', 'again']);
  // One call takes away one registration, the older, so 'again' stays.
  me.unRegisterListeners(second);
  // The stage is twice the window's size: 99 becomes 198, just left of the object, while 100, 50
  // becomes its upper left corner at 200, 100, and edges count.
  me.handleTouchEnd([
    { clientX: 99, clientY: 60 },
    { clientX: 100, clientY: 50 },
  ]);
  expect(heard).toEqual(['again']);
  me.unRegisterListeners(second);
});

it('passes over what is hidden or scrolled out of sight when a touch of the host ends', () => {
  vi.spyOn(Platform.inst, 'getDeviceInfo').mockReturnValue({
    windowWidth: stage.width,
    windowHeight: stage.height,
  } as ReturnType<typeof Platform.inst.getDeviceInfo>);
  const list = place(new GComponent(), 200, 200);
  list.clipped = true;
  const button = list.addChild(new GObject());
  button.setSize(100, 100);
  const pressed = vi.fn();
  TouchMgr.me.registerListeners(button, pressed);
  const touch = () => {
    TouchMgr.me.handleTouchEnd([{ clientX: 250, clientY: 320 }]);
    return pressed.mock.calls.length;
  };
  // The button now reaches from y 250 to 350 and the touch is at 320, but the list ends at 300
  // until its height grows to 150.
  button.setXY(0, 50);
  expect(touch()).toBe(0);
  list.height = 150;
  expect(touch()).toBe(1);
  list.visible = false;
  expect(touch()).toBe(1);
  TouchMgr.me.unRegisterListeners(button);
});
