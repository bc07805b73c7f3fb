import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { species } from '../../../world/tables/species';
import { RpcServer } from '../../data/records/RpcServer';
import { VornWhere } from '../../data/records/VornSpeci';
import { pointer } from '../../engine/pointer/Pointer';
import type { GComponent } from '../../kit/GComponent';
import type { GObject } from '../../kit/GObject';
import { find, habitat, openScreens, play, read, vorn } from '../../park/dialogs/fixture';
import { vornSourceSlot } from '../../park/vornSources';
import { DlgMgr } from '../../ui/DlgMgr';
import { MessageTip } from '../../ui/dialogs/MessageTip';
import { pass } from '../../ui/fixture';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../../ui/notify/NotifyNodeID';
import { type Binding3D, guideSlot, layer3DSlot, type Object3D } from '../../ui/services';
import { VornChooseMgr } from '../VornChooseMgr';
import { VornPuzzleMgr } from '../VornPuzzleMgr';
import { VornChooseDlg } from './VornChooseDlg';
import { VornParticularDlg } from './VornParticularDlg';
import { VornPuzzleDlg } from './VornPuzzleDlg';

const [skull, trunk, tail] = [20051, 20052, 20053];
/** Of the fifth species, by kind. */
const [skulls, trunks, tails] = species.find(({ id }) => id === 5)!.bones;
const bones = skulls + trunks + tails;
const skeleton = { [skull]: skulls, [trunk]: trunks, [tail]: tails };

/** A player who knows the first species, and the fifth if asked, holds these fossils. */
function start(fossils: Record<number, number>, { parkLevel = 20, knowsFifth = true } = {}): void {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  play([habitat({ [vorn(1)]: 1 }), ...(knowsFifth ? [habitat({ [vorn(5)]: 1 })] : [])], { parkLevel });
  for (const [id, num] of Object.entries(fossils)) RpcServer.vornData.addFossilNum(Number(id), num);
  VornChooseMgr.me.setVornLightenData();
}

function openPuzzle(vornID = vorn(5)): VornPuzzleDlg {
  VornPuzzleDlg.show(vornID);
  return DlgMgr.getDlg(VornPuzzleDlg)!;
}

function openList(): VornChooseDlg {
  DlgMgr.fetchDlg(VornChooseDlg);
  return DlgMgr.getDlg(VornChooseDlg)!;
}

const cell = (dlg: VornPuzzleDlg | VornChooseDlg, list: string, i: number) =>
  dlg.GetList(list)!.cellAt(i)!.asCom as GComponent;
const tapFossil = (dlg: VornPuzzleDlg, i: number) => cell(dlg, 'fragmentList', i).event('click');
const counts = (dlg: VornPuzzleDlg) => [0, 1, 2].map((i) => cell(dlg, 'fragmentList', i).getChild('num')!.text);
const tab = (dlg: VornChooseDlg) => dlg.window.getController('toggle')!.pageName;
const insetNum = () => VornPuzzleMgr.me.getVornInsetFossilNum(vorn(5)).insetNum;
const owned = (id = vorn(5)) => RpcServer.vornData.getVornNum(VornWhere.All, 0, id);

beforeEach(() => {
  for (const id of [NotifyNodeID.vornChooseTag, NotifyNodeID.vornIllustrationTag]) NotifyMgr.me.regNode(id, () => '');
});

afterEach(() => vi.restoreAllMocks());

it('a tap lets one fossil fly into the first empty place; taps on the way do nothing', () => {
  start({ [trunk]: 2 });
  const dlg = openPuzzle();
  tapFossil(dlg, 1);
  tapFossil(dlg, 1);
  expect([insetNum(), counts(dlg)[1]]).toEqual([0, '2']);
  pass(2);
  expect([insetNum(), counts(dlg)[1]]).toEqual([1, '1']);
  expect(VornPuzzleMgr.me.getVornFossilPosIsInset(vorn(5), trunk, '2-1')).toBe(true);
  const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
  tapFossil(dlg, 0);
  find(dlg, 'lazyBtn').event('click');
  pass(2);
  find(dlg, 'lazyBtn').event('click');
  expect(tip.mock.calls).toEqual([['化石不足'], ['暂无可用化石']]);
});

it('places are marked where the player’s fossils can go now', () => {
  start({ [trunk]: 1 });
  const dlg = openPuzzle();
  const places = () => {
    const parts = dlg.GetUIComp('puzzleArea')!.getChildAt(0)!.asCom!;
    return ['1-1', '2-1', '2-2'].map((name) => parts.getChild(name)!.asCom!.getController('place')!.pageName);
  };
  const before = places();
  tapFossil(dlg, 1);
  pass(2);
  expect([before, places()]).toEqual([
    ['empty', 'open', 'empty'],
    ['empty', 'set', 'empty'],
  ]);
});

it('a hand points at a fossil that can go in, until somebody taps one', () => {
  start({ [trunk]: 1 });
  const dlg = openPuzzle();
  const hands = () => [0, 1, 2].map((i) => cell(dlg, 'fragmentList', i).getChild('hand')!.visible);
  dlg.showFossilGuidHand();
  expect(hands()).toEqual([false, true, false]);
  tapFossil(dlg, 1);
  expect(hands()).toEqual([false, false, false]);
});

it('a fossil that is dragged goes in where the skeleton is, and nowhere else', () => {
  start({ [trunk]: 2 });
  const dlg = openPuzzle();
  const middle = (object: GObject) => object.localToGlobal(object.width / 2, object.height / 2);
  const from = middle(cell(dlg, 'fragmentList', 1));
  const dragTo = (object: GObject) => {
    const to = middle(object);
    pointer.press(from.x, from.y);
    pointer.move(to.x, to.y);
    pointer.release(to.x, to.y);
    pass(1);
    return insetNum();
  };
  expect(dragTo(cell(dlg, 'fragmentList', 2))).toBe(0);
  // The phone rings; the next tap is one beside the fossils.
  pointer.press(from.x, from.y);
  pointer.leave();
  const skeleton = middle(find(dlg, 'puzzleArea'));
  pointer.press(skeleton.x, skeleton.y);
  pointer.release(skeleton.x, skeleton.y);
  pass(1);
  expect([insetNum(), dragTo(find(dlg, 'puzzleArea'))]).toEqual([0, 1]);
});

it('all that fits goes in at once, no more; what is in the air when the screen closes stays in the bag', () => {
  start({ [skull]: skulls + 2, [trunk]: 1 });
  const dlg = openPuzzle();
  find(dlg, 'lazyBtn').event('click');
  dlg.Close();
  expect([insetNum(), RpcServer.vornData.getFossilNum(skull)]).toEqual([0, skulls + 2]);
  const again = openPuzzle();
  find(again, 'lazyBtn').event('click');
  pass(3);
  expect([insetNum(), counts(again)]).toEqual([skulls + 1, ['2', '0', '0']]);
  const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
  tapFossil(again, 0);
  expect(tip).toHaveBeenCalledWith('化石已镶嵌');
});

it('bones show a little more with each fossil and appear with the last of a kind, also when the screen opens again', () => {
  start({ [skull]: skulls, [trunk]: trunks - 1 });
  const shown = (dlg: VornPuzzleDlg) => {
    pass(1);
    const parts = dlg.GetUIComp('puzzleArea')!.getChildAt(0)!.asCom!;
    return ['bones1', 'bones2', 'bones3', '1-1', '2-1'].map((name) => parts.getChild(name)!.alpha);
  };
  const dlg = openPuzzle();
  const before = shown(dlg);
  find(dlg, 'lazyBtn').event('click');
  pass(3);
  const after = shown(dlg);
  dlg.Close();
  const faint = (trunks - 1) / trunks / 2;
  expect([before, after, shown(openPuzzle())]).toEqual([
    [0, 0, 0, 1, 1],
    [1, faint, 0, 0, 1],
    [1, faint, 0, 0, 1],
  ]);
});

it('during the first lesson, only who can revive somebody is kept', () => {
  start(skeleton);
  guideSlot.fill({ checkIsGuiding: () => true });
  const canLeave = (dlg: VornPuzzleDlg | VornChooseDlg) => {
    const { visible } = find(dlg, 'sys_closeButton');
    dlg.Close();
    pass(1);
    return visible;
  };
  const seen = [canLeave(openPuzzle()), canLeave(openPuzzle(vorn(1))), canLeave(openList())];
  for (const id of [skull, trunk, tail]) RpcServer.vornData.addFossilNum(id, -1);
  expect([...seen, canLeave(openList())]).toEqual([false, true, false, true]);
});

it('a whole skeleton brings one vorn, and the player to its habitat', () => {
  start(skeleton);
  const list = openList();
  cell(list, 'list', 4).getChild('clickBtn')!.event('click');
  pass(1);
  expect([openScreens(), list.visible]).toEqual(['VornChooseDlg VornPuzzleDlg', false]);
  const today = RpcServer.vornData.addVornTimesToday;
  find(DlgMgr.getDlg(VornPuzzleDlg)!, 'lazyBtn').event('click');
  pass(4);
  expect([owned(), insetNum(), openScreens()]).toEqual([2, 0, '']);
  expect(RpcServer.vornData.addVornTimesToday).toBe(today + 1);
});

it('a skeleton that is whole lives also when the screen is closed over the effect', () => {
  const ends = new Map<unknown, () => void>();
  const bind = (objUI: GObject, obj3D: Object3D) => ({ objUI, obj3D, hold: true }) as Binding3D;
  layer3DSlot.fill({
    createEffect(_name, _seconds, ended) {
      const effect: Object3D = { scene: {}, putInScene: () => {} };
      ends.set(effect, () => ended(effect));
      return effect;
    },
    bind,
    unbind({ obj3D }) {
      const end = ends.get(obj3D);
      ends.delete(obj3D);
      end?.();
    },
  });
  start(skeleton);
  const dlg = openPuzzle();
  find(dlg, 'lazyBtn').event('click');
  pass(2);
  expect([owned(), insetNum()]).toEqual([1, bones]);
  dlg.Close();
  expect([owned(), insetNum(), openScreens()]).toEqual([2, 0, '']);
});

it('the first of a species waits in its box, and its name isn’t told before', () => {
  start(skeleton, { knowsFifth: false });
  const dlg = openPuzzle();
  expect([read(dlg, 'vorn'), find(dlg, 'lazyBtn').visible, find(dlg, 'jumpBtn').visible]).toEqual([
    ['？？？'],
    false,
    false,
  ]);
  for (const [kind, count] of [skulls, trunks, tails].entries()) {
    for (let i = 0; i < count; i += 1) {
      tapFossil(dlg, kind);
      pass(2);
    }
  }
  expect(RpcServer.vornData.getVornNum(VornWhere.Box, 5)).toBe(1);
});

it('leads to where the fossils are', () => {
  const sources = { showDigLevel: vi.fn((_, opened) => opened()), showFishing: vi.fn() };
  vornSourceSlot.fill(sources);
  start({});
  find(openPuzzle(), 'jumpBtn').event('click');
  expect([sources.showDigLevel.mock.calls[0][0], openScreens()]).toEqual([3, '']);
  find(openPuzzle(vorn(100)), 'jumpBtn').event('click');
  expect(sources.showFishing).toHaveBeenCalledOnce();
});

it('the list tells how far each skeleton is, and opens with what can be revived', () => {
  start({ [skull]: 9, [trunk]: 1, 20011: 1, 20012: 1, 20013: 1 }, { parkLevel: 8 });
  VornPuzzleMgr.me.setVornFossilPosIsInset(vorn(5), skull, '1-1');
  const dlg = openList();
  const look = (i: number) => {
    const content = cell(dlg, 'list', i).getChild('content')!.asCom!;
    const inset = content.getChild('inset')!.asProgress!;
    const collected = inset.getChild('collection')!.asProgress!;
    const state = cell(dlg, 'list', i).getController('ctrl')!.pageName;
    return [
      state,
      inset.shown && [inset.value, collected.value].map(Math.round),
      content.getChild('Reminder')!.visible,
    ];
  };
  expect([tab(dlg), dlg.illuWrp]).toEqual(['left', null]);
  expect([0, 1, 4, 6].map(look)).toEqual([
    ['解锁', [0, 100], true],
    ['沃恩未解锁', [0, 0], false],
    ['解锁', [1, skulls + 1].map((held) => Math.round((100 * held) / bones)), false],
    ['矿层未解锁', false, false],
  ]);
});

it('who waits for a first bone sleeps in the list', () => {
  start({ 20011: 1, 20012: 1, 20013: 1 });
  const dlg = openList();
  const face = (i: number) => cell(dlg, 'list', i).getChild('content')!.asCom!.getChild('icon')!.asLoader!.url;
  expect([face(0), face(4)]).toEqual(['1_1_icon', '5_1_asleep'].map((look) => `ui://GameUI/vorn_${look}`));
});

it('the book opens when nobody can be revived; pictures that can be lit lead to the vorn', () => {
  const details = vi.spyOn(VornParticularDlg.prototype, 'setVorn').mockReturnValue();
  start({});
  VornChooseMgr.me.lightenVorn(vorn(1));
  const dlg = openList();
  const book = dlg.illuWrp!;
  const types = book.GetList('vornTypeList')!;
  const row = (i: number) => types.cellAt(i)!.asCom!;
  const picture = (i: number, level: number) =>
    row(i)
      .getChild('pictureList')!
      .asList!.cellAt(level - 1)!.asCom!;
  expect([tab(dlg), read(dlg, 'illuCom/popularity')[0]]).toEqual([
    'right',
    `图鉴提供人气值：${VornChooseMgr.me.getAllLightenPopularity()}`,
  ]);
  // The fifth species waits to be lit: its row is in view.
  const waiting = picture(4, 1);
  expect([waiting.getChild('redPoint')!.visible, picture(4, 2).getChild('redPoint')!.visible]).toEqual([true, false]);
  const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
  picture(4, 2).event('click');
  waiting.event('click');
  expect([tip.mock.calls, details.mock.calls[0][0].id]).toEqual([[['尚未解锁']], vorn(5)]);

  book.showGuidHand();
  expect(waiting.getChild('hand')!.visible).toBe(true);
  const lit = vi.fn();
  VornChooseMgr.me.on(VornChooseMgr.Event.NewVornLighten, null, lit);
  VornChooseMgr.me.lightenVorn(vorn(5));
  book.playlighten(vorn(5));
  expect([lit.mock.calls.length, types.touchable]).toEqual([1, false]);
  pass(2);
  expect([types.touchable, waiting.getChild('icon')!.icon.includes('portrait')]).toEqual([true, true]);

  // Its picture may have left the view while the player was looking at the vorn.
  types.scrollToCell(types.count - 1);
  pass(1);
  expect(types.cellAt(0)).toBeNull();
  book.playlighten(vorn(1, 2));
  expect([lit.mock.calls.length, types.touchable]).toEqual([2, true]);
});
