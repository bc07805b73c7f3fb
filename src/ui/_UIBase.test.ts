/*
 * Drives a `_UIBase` through what it can own and checks what remains once it has ended. A fresh
 * owner around a fresh component stands ready before each test, and the tests end it by
 * `_b_destroy`, often twice, to show that nothing ends or pays out a second time. Guides, the 3D
 * layer and host widgets are reached through slots that tests fill with fakes; `FakeLayer` writes
 * down the calls that reach it, so that order and number can be compared. Time moves by `pass`, in
 * seconds, so timers, tweens and page filling need no real waiting.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { pointer } from '../engine/pointer/Pointer';
import { EventDelegate } from '../foundation/EventDelegate';
import { EventDispatcher } from '../foundation/EventDispatcher';
import { TimerServer } from '../foundation/TimerServer';
import { makeComponent } from '../kit/fixture';
import type { GComponent } from '../kit/GComponent';
import { GObject } from '../kit/GObject';
import { UiImage } from '../kit/UiImage';
import { _UIBase } from './_UIBase';
import { pass, startUI } from './fixture';
import { NotifyMgr } from './notify/NotifyMgr';
import { elmName } from './notify/NotifyNode';
import { type Binding3D, guideSlot, layer3DSlot, openWidgetSlot } from './services';
import { UIBase } from './UIBase';
import { UIWrapperBase } from './UIWrapperBase';
import { UIWrapperUtil } from './UIWrapperUtil';
import { UVec2 } from './UVec2';
import { BonesAnim } from './widgets/BonesAnim';
import { TouchMgr } from './widgets/TouchMgr';

// Runs before any test, because the pool and the packages must be there when an owner asks for
// 'Cell' or 'Coin' by name.
startUI([{ name: 'Cell' }, { name: 'Coin' }]);

/**
 * Keeps the arguments of its start and a line for each end, so a test can tell both how often it
 * ended and what still stood then.
 */
class Cell extends UIWrapperBase {
  ended: string[] = [];
  got: unknown[] = [];

  override onInit(...args: unknown[]): void {
    this.got = args;
  }

  override onDestroy(): void {
    // 'true true' means that the wrapper still had its root and the root still had its parent.
    // `destroy` calls `onDestroy` before it drops the root; were that turned round, reading
    // `this.root` here would come too late.
    this.ended.push(`${this.valid} ${this.root.parent !== null}`);
  }
}

/** A 3D layer whose effects end when a test says so. */
class FakeLayer {
  readonly log: string[] = [];
  readonly effects: { end: () => void }[] = [];

  createScene() {
    this.log.push('scene');
    return {};
  }

  /**
   * `playParticle` passes undefined for `hold`, so this default makes the binding own its effect.
   * The log line ends in the track: an empty one gives 'bind ' with the blank kept.
   */
  bind(objUI: GObject, obj3D: object, track?: string, hold = true) {
    this.log.push(`bind ${track}`);
    const binding = { objUI, obj3D, hold, setOffset: (x: number, y: number) => this._offset(binding, x, y) };
    return binding as unknown as Binding3D;
  }

  unbind(binding: Binding3D): void {
    this.log.push('unbind');
    // A held object ends along with its binding. For an effect this calls back into the owner,
    // which has already taken the binding off its list, finds nothing and so doesn't unbind again.
    if (binding.hold) (binding.obj3D as unknown as { end?: () => void }).end?.();
  }

  createEffect(name: string, duration: number | undefined, ended: (effect: never) => void) {
    this.log.push(`${name} ${duration}`);
    let tell: typeof ended | null = ended;
    const effect = {
      scene: null as unknown,
      putInScene(scene: unknown) {
        this.scene = scene;
      },
      end() {
        // The callback is dropped before it is called, since the call comes back here: `end` tells
        // the owner, the owner unbinds, and `unbind` calls `end` again. That second round finds
        // null and stops, so the end is told once.
        const end = tell;
        tell = null;
        end?.(effect as never);
      },
    };
    this.effects.push(effect);
    return effect;
  }

  private _offset(binding: object, x: number, y: number) {
    this.log.push(`offset ${x} ${y}`);
    // `playParticle` hands on what `setOffset` answers, so the binding itself has to come back for
    // a test to unbind by it.
    return binding as never;
  }
}

let owner: _UIBase;
let root: GComponent;

// The two children called 'plain' take the indices 0 and 1, which puts 'panel' at 2. 'inner' lies
// one level deeper, out of reach of a lookup that begins at the root.
beforeEach(() => {
  root = makeComponent({
    children: [
      { type: 'graph', name: 'plain', shape: 'rect', x: 0, y: 0, width: 10, height: 10 },
      { type: 'graph', name: 'plain', shape: 'rect', x: 0, y: 0, width: 10, height: 10 },
    ],
  });
  const panel = root.addChild(makeComponent({}));
  panel.name = 'panel';
  panel.addChild(new GObject()).name = 'inner';
  owner = new _UIBase();
  owner._b_init(root);
});

afterEach(() => {
  // Slots outlive a single test: a fake left in one would still be answering in the next.
  for (const slot of [guideSlot, layer3DSlot, openWidgetSlot]) slot.fill(null);
  vi.restoreAllMocks();
});

describe('looking children up', () => {
  it('finds direct children only, in the root or in a component named or given', () => {
    expect(owner.GetUIChild('inner')).toBe(null);
    expect(owner.GetUIChild('inner', 'panel')?.name).toBe('inner');
    expect(owner.GetUIChild('inner', root.getChild('panel'))?.name).toBe('inner');
    // A graph is no component, so naming it as the parent gives null instead of falling back to
    // the root.
    expect(owner.GetUIChild('inner', 'plain')).toBe(null);
    expect([owner.GetUIIndex('plain'), owner.GetUIIndex('panel'), owner.GetUIIndex('none')]).toEqual([0, 2, -1]);
    expect([owner.GetGraph('plain')?.name, owner.GetButton('plain')]).toEqual(['plain', null]);
  });

  it('finds nothing below a picture, and nothing after the end', () => {
    const part = new UIBase();
    part._b_init(new UiImage());
    expect([part.GetUIChild('plain'), part.GetUIIndex('plain'), part.b_root_com]).toEqual([null, -1, null]);
    owner._b_destroy();
    expect([owner.GetUIChild('panel'), owner.GetUIIndex('panel')]).toEqual([null, -1]);
    part._b_destroy();
    // After the end there is no root to write to: the setter has to bear that, and the getter
    // answers false.
    part.visible = true;
    expect(part.visible).toBe(false);
  });
});

describe('wrappers', () => {
  it('get their arguments, and end with their owner while their objects still stand', () => {
    const cell = owner.wrapUI(Cell, 'panel', 1, 'two')!;
    expect([cell.valid, cell.got, cell.root.name]).toEqual([true, [1, 'two'], 'panel']);
    expect([owner.wrapUI(Cell, 'inner'), owner.wrapUI(Cell, null)]).toEqual([null, null]);
    owner._b_destroy();
    // The second end finds the list of wrappers empty, so `ended` keeps its single entry.
    owner._b_destroy();
    expect([cell.valid, cell.ended]).toEqual([false, ['true true']]);
  });

  it('give lent objects back to the pool, off their parents', () => {
    const cell = owner.loadAndWrapUI(Cell, 'Cell')!;
    const object = root.addChild(cell.root);
    owner._b_destroy();
    // Wrappers end before lent objects go back, so the cell still saw a parent although the object
    // has none now.
    expect([cell.ended, object.parent]).toEqual([['true true'], null]);
    expect(UIWrapperUtil.getObject('Cell')).toBe(object);
  });

  it('may end a sibling from their own end', () => {
    class First extends UIWrapperBase {
      override onDestroy(): void {
        // `second` is declared further down, which works because this runs when the owner ends. It
        // changes the list of wrappers while that list is being walked: the sibling must not end
        // twice, nor the third one be passed over.
        owner.unwrapUI(second);
      }
    }
    owner.wrapUI(First, 'panel');
    const second = owner.wrapUI(Cell, 'panel')!;
    const third = owner.wrapUI(Cell, 'panel')!;
    owner._b_destroy();
    expect([second.ended.length, third.ended.length]).toEqual([1, 1]);
  });
});

it('keeps objects of packages at hand, and says what it has not', () => {
  const log = vi.spyOn(console, 'log').mockReturnValue();
  UIWrapperUtil.cacheObject(3, 'Coin');
  // None is given back in between, so the pool has to hand out three different objects.
  const coins = [1, 2, 3].map(() => UIWrapperUtil.getObject('Coin'));
  expect(new Set(coins).size).toBe(3);
  expect(UIWrapperUtil.getObject('Nothing')).toBe(null);
  UIWrapperUtil.recycleObject(null);
  expect(log.mock.calls).toEqual([
    ['UIWrapperUtil.getObject : 获取失败 ', 'Nothing', 'GameUI'],
    ['UIWrapperUtil.recycleObject : 回收失败 ', null],
  ]);
});

describe('timers and tweens', () => {
  it('run on the owner until they are over, cleared, or the owner ends', () => {
    const calls: unknown[] = [];
    function tick(this: unknown, ...args: unknown[]) {
      calls.push([this === owner, ...args]);
    }
    const id = owner.addTimer(0.5, 2, tick, 'a');
    expect(owner.hasTimer(tick)).toBe(true);
    pass(2);
    // Two runs of 0.5 s are over after 1 s, and the second after that adds none. The timer's id
    // follows the caller's own arguments.
    expect(calls).toEqual([
      [true, 'a', id],
      [true, 'a', id],
    ]);
    owner.addEndlessTimer(0.1, tick);
    // This delay comes from the server and not from the owner. Still, the count of 2 at the end
    // demands that it stay silent, just like the endless timer.
    const foreign = TimerServer.me.delay(0.1, null, tick);
    expect([owner.clearTimer(foreign), owner.clearTimer(0)]).toEqual([null, null]);
    owner._b_destroy();
    pass(1);
    expect(calls.length).toBe(2);
  });

  it('move values in seconds; what is cleared never reports its end', () => {
    const done = vi.fn();
    const target = { alpha: 1, x: 0 };
    owner.tweenTo(target, { alpha: 0 }, 0.3, null, 0.1, done, 7);
    pass(0.1);
    // The delay of 0.1 s has just passed and nothing has moved yet. With the 0.3 s of the tween it
    // is over at 0.4 s, before the clock reaches 0.5 s.
    expect(target.alpha).toBe(1);
    pass(0.4);
    expect([target.alpha, done.mock.calls, done.mock.contexts[0] === owner]).toEqual([0, [[7]], true]);
    owner.tweenFrom(target, { x: 100 }, 0.2, null, 0, done);
    expect(target.x).toBe(100);
    owner.clearAllTweens();
    pass(1);
    // `tweenFrom` sets 100 at once, and clearing leaves the value there: it neither runs on to 0
    // nor jumps to it. The one call of `done` is that of the first tween.
    expect([target.x, done.mock.calls.length]).toEqual([100, 1]);
  });
});

it('stops listening to one function, one type, or everything of a sender', () => {
  const sender = new EventDispatcher();
  const other = new EventDispatcher();
  const heard: string[] = [];
  const hear = (name: string) => () => heard.push(name);
  const [a, a2, b, c] = ['a', 'a2', 'b', 'c'].map(hear);
  const listen = () => {
    owner.addEvent(sender, 'a', a);
    owner.addEvent(sender, 'a', a2);
    owner.addEvent(sender, 'b', b);
    owner.addEvent(other, 'a', c);
    owner.addEvent(sender, '', b);
    // A null listener must do no harm when 'b' is sent later.
    owner.addEvent(sender, 'b', null);
  };
  const send = () => {
    heard.length = 0;
    for (const [from, type] of [
      [sender, 'a'],
      [sender, 'b'],
      [other, 'a'],
    ] as const)
      from.event(type);
    return heard.join(' ');
  };
  listen();
  owner.removeEvent(sender, 'a', a);
  expect(send()).toBe('a2 b c');
  owner.removeEvent(sender, 'a');
  expect(send()).toBe('b c');
  owner.removeEvent(sender);
  expect(send()).toBe('c');
  // Registered at the sender directly, past the owner's `addEvent`; `removeEvent` has to take it
  // off all the same.
  sender.on('a', owner, a);
  owner.removeEvent(sender, 'a', a);
  expect(send()).toBe('c');
  owner._b_destroy();
  expect(send()).toBe('');
});

it('ends all that it owns in one order', () => {
  const log: string[] = [];
  const note = (name: string) => () => void log.push(name);
  // For methods whose callers expect an answer: it notes the name and gives back the value.
  const noteAnd =
    <T>(name: string, answer: T) =>
    () => {
      log.push(name);
      return answer;
    };
  const delegate = new EventDelegate();
  vi.spyOn(TimerServer.me, 'destroy').mockImplementation(noteAnd('timer', null));
  vi.spyOn(UIWrapperUtil, 'recycleObject').mockImplementation(note('recycle'));
  vi.spyOn(delegate, 'remove').mockImplementation(note('delegate'));
  openWidgetSlot.fill({ removeWidget: note('widget') });
  vi.spyOn(NotifyMgr.me, 'bindNode').mockReturnValue();
  vi.spyOn(NotifyMgr.me, 'unbindNode').mockImplementation(note('red dot'));
  vi.spyOn(BonesAnim.prototype, 'load').mockReturnValue();
  vi.spyOn(BonesAnim.prototype, 'clear').mockImplementation(note('figure'));
  guideSlot.fill({ bindBtn: () => {}, unbindBtn: note('guide') });
  vi.spyOn(TouchMgr.me, 'unRegisterListeners').mockImplementation(note('touch'));
  const layer = new FakeLayer();
  layer3DSlot.fill(layer);
  const sender = new EventDispatcher();
  vi.spyOn(sender, 'off').mockImplementation(noteAnd('event', sender));
  class Child extends UIWrapperBase {
    override onDestroy(): void {
      log.push('wrapper');
    }
  }

  owner.addTouchEndListeners(root, () => {});
  owner.loadBonesAnim('rig/seller', root.container);
  // Its callback is noted instead of the unbinding: the owner unbinds, the fake layer ends the
  // held effect, and that pays out. Hence 'particle' comes after 'recycle'.
  owner.playParticle('glow', root, null, 3, note('particle'));
  owner.loadAndWrapUI(Child, 'Cell');
  owner.bindGuide('shop', root);
  owner.bindNode(3, root);
  owner.keepOpenWidget({});
  owner.addDelegate(delegate, () => {});
  owner.addEvent(sender, 'x', () => {});
  // The tween's own `clear` is replaced on the object that `tweenTo` returns, so the owner must
  // have kept that very object.
  owner.tweenTo({ x: 0 }, { x: 1 }, 1).clear = () => void log.push('tween');
  owner.addDelayTimer(1, () => {});
  owner._b_destroy();
  // The order matters to the parts: timers and events fall silent before wrappers end, and
  // wrappers end before their lent objects are recycled.
  expect(log).toEqual([
    'timer',
    'tween',
    'event',
    'delegate',
    'widget',
    'wrapper',
    'red dot',
    'guide',
    'recycle',
    'particle',
    'figure',
    'touch',
  ]);
});

it('withdraws only those red dots and guide targets that are still its own', () => {
  const targets = new Map<string | number, GObject>();
  NotifyMgr.me.regNode(
    5,
    () => 'ui://GameUI/Coin',
    null,
    null,
    () => true,
  );
  guideSlot.fill({
    // An id that is taken keeps its first target, so the later owner's 'dig' changes nothing here.
    bindBtn: (id, target) => targets.has(id) || targets.set(id, target),
    unbindBtn: (id, target) => targets.get(id) === target && targets.delete(id),
  });
  const later = new _UIBase();
  const button = makeComponent({});
  owner.bindNode(5, root);
  owner.bindGuide('dig', root);
  later.bindNode(5, button);
  later.bindGuide('dig', button);
  // The two kinds go opposite ways. The guide target stayed with the first owner, so the later one
  // may not withdraw it; the red dot went to the later button, so clearing the first owner must
  // leave it there.
  later.clearAllGuideBtns();
  owner.clearAllNotifyNodes();
  expect([button.getChild(elmName)?.name, targets.get('dig') === root]).toEqual([elmName, true]);
  later._b_destroy();
  owner._b_destroy();
  expect([button.getChild(elmName), targets.size]).toEqual([null, 0]);
});

describe('particles over the screen', () => {
  let layer: FakeLayer;
  beforeEach(() => {
    layer = new FakeLayer();
    layer3DSlot.fill(layer);
  });

  // Four ways to the same end. Whichever side begins, the reward is paid once and the layer
  // unbinds once, and the owner's end afterwards adds nothing to either.
  it.each([
    ['ends by itself', () => layer.effects[0].end()],
    ['is unbound', (binding: Binding3D) => owner.unbindObj3D(binding)],
    ['is unbound by its place', () => owner.unbindObj3D('panel')],
    ['is cut short by the end of its owner', () => owner._b_destroy()],
  ])('pays out once when the effect %s', (_how, end) => {
    const reward = vi.fn();
    const binding = owner.playParticle('coins', 'panel', { x: 1, y: 2 }, 3, reward)!;
    expect(layer.log).toEqual(['coins 3', 'scene', 'bind ', 'offset 1 2']);
    expect(reward).not.toHaveBeenCalled();
    end(binding);
    owner._b_destroy();
    expect([reward.mock.calls.length, layer.log.filter((line) => line === 'unbind').length]).toEqual([1, 1]);
  });

  it('pays out at once where nothing can be shown', () => {
    layer3DSlot.fill(null);
    const reward = vi.fn();
    expect(owner.playParticle('coins', 'panel', null, 3, reward)).toBe(null);
    expect(reward).toHaveBeenCalledOnce();
  });

  it('hands an object back that it does not own, unless that is to end, too', () => {
    const model = { scene: {}, putInScene: vi.fn(), end: vi.fn() };
    owner.bindObj3D('panel', model, false);
    // The model has a scene already, so it isn't put into another.
    expect([owner.getBindObj3D('panel'), model.putInScene.mock.calls.length]).toEqual([model, 0]);
    expect(owner.unbindObj3D('panel')).toBe(model);
    expect([owner.unbindObj3D('panel'), model.end.mock.calls.length]).toEqual([null, 0]);
    owner.bindObj3D('panel', model, false);
    // The second argument turns `hold` on before unbinding, so the layer ends the model and there
    // is nothing to hand back.
    expect(owner.unbindObj3D(model, true)).toBe(null);
    expect(model.end).toHaveBeenCalledOnce();
  });
});

it('places objects between two corners, and measures anchored ones from their own corner', () => {
  const child = root.addChild(new GObject());
  owner.anchorUI(child, new UVec2(0, 5, 0.5, 0), new UVec2(1, -5, 1, -10));
  // In a parent of 100 by 100, the left top is 0 + 5 and 50 + 0, the right bottom 100 - 5 and 100
  // - 10. From 5, 50 to 95, 90 makes 90 wide and 40 high.
  expect([child.x, child.y, child.width, child.height]).toEqual([5, 50, 90, 40]);
  child.setXY(60, 70);
  child.setSize(100, 40);
  child.setPivot(0.5, 0.5, true);
  const place = (anchored?: boolean) => {
    const { x, y } = UIBase.toGlobalPos2(child, 0, 0, anchored);
    return [x, y];
  };
  // With its anchor in the middle, `x` and `y` name the centre of the object. Half its size less
  // gives the corner: 60 - 50 = 10 and 70 - 20 = 50.
  expect([place(false), place()]).toEqual([
    [60, 70],
    [10, 50],
  ]);
});

it('fills the page that shows at once, and others once: when they are turned to, or while nothing is touched', () => {
  const owner = new UIBase();
  owner._b_init(makeComponent({ controllers: [{ name: 'tabs', pages: ['first', 'second', 'third', 'fourth'] }] }));
  const filled: string[] = [];
  pointer.move(0, 0);
  const tabs = owner.rootComponent.getController('tabs')!;
  for (const page of tabs.pages) owner.fillPage('tabs', page, () => filled.push(page));
  pass(0.2);
  expect(filled).toEqual(['first']);
  tabs.pageName = 'third';
  expect(filled).toEqual(['first', 'third']);
  pass(0.4);
  // 'third' isn't filled again in the quiet time, although it was waiting there too: whichever way
  // comes first marks the page as filled.
  expect(filled).toEqual(['first', 'third', 'second', 'fourth']);

  const late = new UIBase();
  late._b_init(makeComponent({ controllers: [{ name: 'tabs', pages: ['first', 'second'] }] }));
  late.fillPage('tabs', 'second', () => filled.push('too late'));
  // The filling is still waiting when the owner ends. It checks for the root before it runs, so it
  // leaves a dead screen alone.
  late._b_destroy();
  pass(1);
  expect(filled).toHaveLength(4);
});
