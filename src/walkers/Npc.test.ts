/*
 * Runs NPCs, their avatars, their views and the machine that moves a view in a small scene made
 * afresh for each test. The figure's file comes from a fixture, not from the loader. Tests move
 * somebody, let time go by with `pass` so that the projector can mount or drop the view, and then
 * look at what the figure plays and where it stands. The tests of the life cycle read a log that a
 * little component writes instead.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { walker } from '../../tests/fixtures/walker';
import type { AiMachine } from '../../world/tables/types';
import { loadTables } from '../data/fixture';
import { TableServer } from '../data/tables/TableServer';
import { loader } from '../engine/load/Loader';
import { Figure } from '../engine/rig/Figure';
import { stage } from '../engine/tree/Stage';
import { Cfg } from '../foundation/Cfg';
import { Rect } from '../foundation/Rect';
import { makeScene, pass } from '../scene/fixture';
import type { Scene } from '../scene/Scene';
import { Avatar } from './Avatar';
import { Npc } from './Npc';
import { NpcAIScene } from './NpcAIScene';
import { NpcComponent } from './NpcComponent';
import { NpcData } from './NpcData';
import { NpcScene } from './NpcScene';
import { crowdSlot } from './services';

let scene: Scene;

beforeEach(() => {
  // The stub and the tables must be there before the first NPC: `someone` draws a row of the
  // customer table, and a view looks up its animation row when it is mounted.
  vi.spyOn(loader, 'getRes').mockReturnValue({ file: walker(), texture: null });
  loadTables();
  scene = makeScene();
  stage.addChild(scene.root.sprite.displayObject);
});

afterEach(() => {
  scene.root.dispose();
  // The slot outlives a test, so a screen left in it would go on hiding the figures of the next
  // one.
  crowdSlot.fill(null);
  vi.restoreAllMocks();
});

/** Somebody of the visitors, in view as soon as the projector has looked. */
function someone(x = 100, justInit = true): Npc {
  const data = NpcData.create();
  data.globalID = NpcData.nextGlobalID;
  data.npcBase = TableServer.customerTable.randomBase(Cfg.CustomerCfg.random[0])!;
  data.parent = scene.root;
  data.originX = x;
  return Npc.createNpc(data, justInit);
}

describe('an NPC', () => {
  const log: string[] = [];
  // Empties the log as it reads it; a bare call throws away what a test doesn't ask about.
  const heard = () => log.splice(0).join(' ');

  class Habit extends NpcComponent {
    private _name = '';
    override onReset(name: string): void {
      this._name = name;
    }
    protected override onInit(): void {
      log.push(`${this._name}+`);
      // The NPC is `Ready` by now, so the child has both its steps within this call.
      // `internal_init` doesn't meet it a second time, as it loops over a copy of the list.
      if (this._name === 'parent') this.npc.addComponent(Habit, 'child');
    }
    protected override onAfterInit(): void {
      log.push(`${this._name}!`);
    }
    protected override onDestroy(): void {
      log.push(`${this._name}-`);
    }
  }

  it('comes to life once, all parts before any looks around', () => {
    const npc = someone(100, false);
    npc.addComponent(Habit, 'a');
    npc.addComponent(Habit, 'parent');
    expect(heard()).toBe('');
    npc.internal_init();
    npc.internal_init();
    expect(heard()).toBe('a+ parent+ child+ child! a! parent!');
    npc.addComponent(Habit, 'late');
    expect(heard()).toBe('late+ late!');
    npc.dispose();
    heard();
  });

  it('is still whole when its end is told, and ends once, last part first', () => {
    const npc = someone();
    npc.addComponent(Habit, 'a');
    npc.addComponent(Habit, 'b');
    // Takes out `a`, the first of the class. Its pooled object comes back as `c`, but at the end
    // of the list, so c ends before b.
    expect(npc.removeComponent(Habit)).toBe(true);
    npc.addComponent(Habit, 'c');
    heard();
    // Told before the first component is popped and before the data is cleared, hence twice true.
    npc.on(Npc.Event.Destroy, null, (one: Npc) => log.push(`${one.getComponent(Habit) !== null} ${one.name !== ''}`));
    Npc.destroy(npc);
    Npc.destroy(npc);
    expect(heard()).toBe('true true c- b-');
  });

  it('can be copied to another place, with its name', () => {
    const npc = someone();
    npc.name = '小明';
    // Null as the parent falls back to that of the original.
    const copy = npc.clone(null, 300);
    expect([copy.name, copy.x, copy.npcBase === npc.npcBase]).toEqual(['小明', 300, true]);
    expect(copy.globalID).toBeGreaterThan(npc.globalID);
    copy.name = '';
    expect(copy.name).toBe(npc.npcBase.name);
  });
});

describe('an avatar', () => {
  const far = 9000;
  const playing = (npc: Npc) => (npc.avatar.sceneNpc?.anim.native.children[0] as Figure | undefined)?.playing;

  // Undefined takes the default of 2 seconds: after 1 second, and up to 0.3 more for the view to
  // come, the walk may still begin; after 3 it is overdue. With -1 it never is.
  it.each([
    ['an action without end', -1, 60, 'walk'],
    ['a fresh action', undefined, 1, 'walk'],
    ['no action that is out of date', undefined, 3, 'idle'],
  ])('that comes into view shows %s', (_, overdue, seconds, expected) => {
    const npc = someone(far);
    npc.avatar.playAct('walk', overdue);
    pass(seconds);
    expect(npc.avatar.sceneNpc).toBeNull();
    npc.x = 200;
    pass(0.3);
    expect([playing(npc), npc.avatar.sceneNpc?.x]).toEqual([expected, 200]);
  });

  it('goes on without a break when the next one wants the same', () => {
    const npc = someone();
    pass(0.3);
    const play = vi.spyOn(Figure.prototype, 'play');
    npc.avatar.playAct('walk', -1);
    // The stop waits for the next frame, and the `playAct` that follows cancels it. An immediate
    // stop would let the figure fall back to idle and begin its walk anew.
    npc.avatar.stopAct(false);
    npc.avatar.playAct('walk', -1);
    pass(0.1);
    expect(play.mock.calls.map(([name]) => name)).toEqual(['walk']);
    npc.avatar.stopAct(false);
    expect(playing(npc)).toBe('walk');
    pass(0.02);
    expect(playing(npc)).toBe('idle');
  });

  it('loses its view far from the camera, and with its end', () => {
    const npc = someone();
    const log: string[] = [];
    const note = (what: string) => log.push(`${what} ${npc.avatar.sceneNpc !== null}`);
    npc.avatar.on(Avatar.Event.SceneProjected, null, note, ['comes']);
    // The avatar clears its view before it sends this event, so listeners find the old one in the
    // arguments alone.
    npc.avatar.on(Avatar.Event.SceneUnproject, null, note, ['goes']);
    pass(0.3);
    npc.x = far;
    pass(0.3);
    npc.x = 100;
    pass(0.3);
    // The placeholder is given up in `onDestroy`, before the listeners are taken off, so the last
    // `goes` is still heard.
    npc.dispose();
    expect(log).toEqual(['comes true', 'goes false', 'comes true', 'goes false']);
    expect(scene.root.numOfChildren).toBe(1);
  });

  it('leaves hidden who is hidden by a screen', () => {
    const npc = someone();
    pass(0.3);
    const { sprite } = npc.avatar.sceneNpc!.node;
    // While this answers false, the avatar leaves the sprite as it is, even for a figure within
    // the camera's view.
    crowdSlot.fill({ isShown: () => false });
    sprite.visible = false;
    npc.x = 110;
    pass(0.3);
    expect(sprite.visible).toBe(false);
    crowdSlot.fill(null);
    npc.x = 120;
    pass(0.3);
    expect(sprite.visible).toBe(true);
  });
});

describe('a view', () => {
  it('can be touched where its figure says, or around its feet', () => {
    const npc = someone();
    pass(0.3);
    const view = npc.avatar.sceneNpc!;
    view.setLocalPosition(300, 400);
    expect([view.touchable, view.ptInNpc(300, 390)]).toEqual([false, false]);
    view.touchable = true;
    // Feet at (300, 400) and the standard area give 200 to 400 across and 300 to 400 down. The
    // left and top edges belong to it, the right one doesn't: (400, 390) is out.
    expect(view.getTouchRect()).toMatchObject({ x: 200, y: 300, width: 200, height: 100 });
    expect([view.ptInNpc(200, 300), view.ptInNpc(400, 390), view.touchable]).toEqual([true, false, true]);
  });

  it('lets a machine move it while it is awake', () => {
    const npc = someone();
    const node = scene.root.createChild('vorn');
    const zone = new Rect(-250, 0, 500, 300);
    const machine: AiMachine = {
      _start: 'walk',
      walk: { act: 'walk', speed: 100, dur: 1, next: 'wink' },
      wink: { act: 'blink', next: 'jump' },
      jump: { act: 'actor', anim: 'jump', loop: 1, next: 'walk' },
    };
    const ai = node.addComponent(NpcAIScene, machine, zone);
    // There is no view on the node yet; each start looks for one until it is found.
    expect(ai.startAI()).toBe(false);
    const view = NpcScene.create(node, npc);
    expect(ai.startAI()).toBe(true);
    const playing = () => (view.anim.native.children[0] as Figure).playing;
    pass(0.9);
    const { localX: x } = node;
    expect([playing(), x === 0]).toEqual(['walk', false]);
    node.activeSelf = false;
    pass(1);
    expect(node.localX).toBe(x);
    node.activeSelf = true;
    pass(0.02);
    expect(node.localX).not.toBe(x);
    // With the 0.02 before, this outlasts a walk of 1 second, even one begun anew on waking.
    // `blink` ends in the same call, so the jump follows directly.
    pass(1);
    expect(playing()).toBe('jump');
    pass(0.6);
    expect(playing()).toBe('walk');
  });
});
