import { beforeEach, describe, expect, it, vi } from 'vitest';
import { Event } from '../../engine/tree/Event';
import { Sprite } from '../../engine/tree/Sprite';
import { stage } from '../../engine/tree/Stage';
import { makeComponent } from '../../kit/fixture';
import type { GComponent } from '../../kit/GComponent';
import { UiRoot } from '../../kit/UiRoot';
import { pass } from '../fixture';
import { UIComServer } from './UIComServer';
import { UIOpBubble } from './UIOpBubble';
import { UIOpCom, UIOpEventDir } from './UIOpCom';
import { UIOpEnv } from './UIOpEnv';

new UIComServer();
stage.addChild(UiRoot.inst.displayObject);

beforeEach(() => UiRoot.inst.removeChildren(true));

/** Shows an object with these effects. */
function show(...effects: object[]): GComponent {
  return UiRoot.inst.addChild(makeComponent({ data: `#${JSON.stringify(effects)}` }));
}

/** An event that comes from nowhere. */
function tell(object: GComponent, name: string): void {
  object.displayObject.getCom(UIOpCom)!.inject(name, null, UIOpEventDir.Sibling);
}

/** What the effects of an object hear from now on. */
function listen(object: GComponent): string[] {
  const heard: string[] = [];
  const ear = object.displayObject.addCom(UIOpCom);
  vi.spyOn(ear, 'onInject').mockImplementation((name) => {
    heard.push(name);
    return false;
  });
  return heard;
}

const click = (object: GComponent) => object.displayObject.event(Event.CLICK, new Event());

describe('an effect', () => {
  it('runs while its object is shown, and leaves no trace when that is hidden', () => {
    const object = show({ type: 'breath', freq: 1 });
    pass(0.26);
    expect(object.alpha).toBeGreaterThan(0.5);
    expect(object.alpha).toBeLessThan(1);
    object.visible = false;
    expect(object.alpha).toBe(1);
    pass(0.3);
    expect(object.alpha).toBe(1);
    object.visible = true;
    expect(object.alpha).toBe(0);
  });

  it('starts and stops with the events that it listens to', () => {
    const effect = { type: 'breath', freq: 1, auto: false, startListen: 'go | both', stopListen: 'stop|both' };
    const [object, gentle] = [show(effect), show({ ...effect, rude: false })];
    const alphas = (name: string) => {
      for (const each of [object, gentle]) tell(each, name);
      pass(0.26);
      return [object.alpha, gentle.alpha].map((alpha) => Math.round(alpha * 100) / 100);
    };
    expect(alphas('other')).toEqual([1, 1]);
    expect(alphas('go')).toEqual([0.77, 0.77]);
    expect(alphas('stop')).toEqual([1, 0.77]);
    expect(alphas('both')).toEqual([0.77, 0.77]);
    expect(alphas('both')).toEqual([1, 0.77]);
  });

  it('fires once at its end, and may start itself again by that', () => {
    const pulse = { type: 'bubble', from: { x: 0 }, to: { x: 10 }, freq: 0.2, loop: 3, interval: 0 };
    const object = show({ ...pulse, trigger: 'end', startListen: 'again' });
    const heard = listen(object);
    pass(1);
    expect([heard, object.x]).toEqual([['end'], 0]);
    tell(object, 'again');
    pass(0.5);
    expect(heard).toEqual(['end', 'again']);
    pass(0.5);
    expect(heard).toEqual(['end', 'again', 'end']);

    const circle = listen(show({ ...pulse, trigger: { event: 'end' }, startListen: 'end' }));
    pass(3);
    expect(circle.length).toBeGreaterThan(3);
  });

  it('flies by what its package says, along its way', () => {
    const object = show({ type: 'missle', moveX: 300, toY: 40, vDir: 0, vSpd: [100, 100], aspd: 3, orient: true });
    object.setXY(100, 40);
    object.visible = false;
    object.visible = true;
    pass(0.1);
    expect(object.x).toBeGreaterThan(100);
    pass(2);
    expect([object.x, object.y, object.rotation]).toEqual([400, 40, 0]);
  });

  it('also moves a bare node, and ends with it', () => {
    const node = stage.addChild(new Sprite());
    node.scale(2, 2);
    node.addCom(UIOpBubble);
    pass(0.24);
    expect(node.scaleX).toBeCloseTo(2.4);
    node.destroy();
    pass(1);
    expect(node.scaleX).toBe(2);
  });
});

describe('a bind', () => {
  it('turns what the player does into events, while its object is shown', () => {
    const object = show({
      type: 'bind',
      startListen: 'click|mouse_up',
      trigger: [{ event: 'a' }, { event: 'b', dir: 1 }],
    });
    const heard = listen(object);
    click(object);
    stage.event(Event.ANY_RELEASE, new Event());
    // The second event goes to the bind alone.
    expect(heard).toEqual(['a', 'a']);
    object.visible = false;
    click(object);
    stage.event(Event.ANY_RELEASE, new Event());
    expect(heard.length).toBe(2);
  });

  it('cuts chains that lead back to themselves', () => {
    const object = show(
      { type: 'bind', startListen: 'click|b', trigger: ['a', 'a'].map((event) => ({ event })) },
      { type: 'bind', startListen: 'a', trigger: [{ event: 'b' }, { event: 'c' }] },
    );
    const heard = listen(object);
    click(object);
    expect(heard).toEqual(['b', 'c', 'a', 'b', 'c', 'a']);
  });
});

describe('the environment', () => {
  it('carries events to the other objects of its screen', () => {
    const [button, lamp] = [show({ type: 'bind', startListen: 'click', trigger: 'on' }), show({ type: 'breath' })];
    const [near, far] = [listen(button), listen(lamp)];
    const env = UiRoot.inst.displayObject.addCom(UIOpEnv);
    const coms: UIOpCom[] = [];
    for (const object of [button, lamp]) object.displayObject.traverseComs(UIOpCom, (com) => void coms.push(com));
    for (const com of coms) env.addOpCom(com);
    click(button);
    expect([near, far]).toEqual([['on'], ['on']]);
    lamp.dispose();
    click(button);
    expect([near.length, far.length]).toEqual([2, 1]);
    env.dispose();
    expect(coms.map(({ refer }) => refer)).toEqual([null, null, null, null]);
  });
});
