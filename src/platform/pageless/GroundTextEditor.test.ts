import { expect, it, onTestFinished } from 'vitest';
import { textEditor } from '../../engine/host/textEditor';
import { pointer } from '../../engine/pointer/Pointer';
import { Input } from '../../engine/text/Input';
import { stage } from '../../engine/tree/Stage';
import { GroundTextEditor } from './GroundTextEditor';
import type { GroundHost } from './start/GroundHost';
import { HostGround } from './start/HostGround';

type Typed = (field: { value: string }) => void;

/** A phone whose keyboard refuses to be shown twice. */
class Phone {
  isShown = false;
  readonly listeners = new Set<Typed>();
  readonly ground: HostGround;

  constructor() {
    const on = (listener: Typed) => void this.listeners.add(listener);
    const off = (listener: Typed) => void this.listeners.delete(listener);
    const host: Partial<GroundHost> = {
      createCanvas: () => ({ width: 1, height: 1, getContext: () => null }),
      getSystemInfoSync: () => ({ windowWidth: 1, windowHeight: 1, pixelRatio: 1 }),
      ...{ onKeyboardInput: on, onKeyboardConfirm: () => {}, onKeyboardComplete: on },
      ...{ offKeyboardInput: off, offKeyboardConfirm: () => {}, offKeyboardComplete: off },
      showKeyboard: ({ fail }) => {
        if (this.isShown) fail();
        this.isShown = true;
      },
      hideKeyboard: () => {
        this.isShown = false;
      },
    };
    this.ground = new HostGround(host as GroundHost);
  }

  /** Letters come first to who listens for them, and last to who waits for the end. */
  type(value: string): void {
    [...this.listeners][0]({ value });
  }

  complete(value: string): void {
    this.isShown = false;
    [...this.listeners].at(-1)!({ value });
  }
}

function tap(x: number): void {
  pointer.press(x, 10, 1);
  pointer.release(x, 10, 1);
}

it('opens the keyboard with each press on the field, and closes it with one beside it', () => {
  const phone = new Phone();
  textEditor.current = new GroundTextEditor((...field) => phone.ground.edit(...field));
  const field = stage.addChild(new Input());
  onTestFinished(() => {
    textEditor.current = null;
    field.destroy();
  });
  field.size(100, 20);
  const state = () => [phone.isShown, field.focus, field.text];

  tap(50);
  phone.type('a');
  tap(50);
  phone.type('ab');
  expect(state()).toEqual([true, true, 'ab']);

  // Gone without a word.
  phone.isShown = false;
  tap(50);
  phone.type('abc');
  expect(state()).toEqual([true, true, 'abc']);

  tap(150);
  phone.complete('***');
  expect([...state(), phone.listeners.size]).toEqual([false, false, '***', 0]);

  tap(50);
  phone.complete('x');
  expect(state()).toEqual([false, false, 'x']);
});
