import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { GuideStep } from '../../../world/tables/types';
import { engine } from '../../engine/Engine';
import { pointer } from '../../engine/pointer/Pointer';
import { Cfg } from '../../foundation/Cfg';
import { GameDataKey } from '../../foundation/storageKeys';
import type { GObject } from '../../kit/GObject';
import { StorageEntry } from '../../link/store/StorageEntry';
import { TicketOpenDlg } from '../../park/dialogs/TicketOpenDlg';
import { openHome } from '../../park/home/fixture';
import { MainDlg } from '../../park/home/MainDlg';
import { homeDoorSlot } from '../../park/home/services';
import { VornPark } from '../../park/VornPark';
import { ShopDlg } from '../../shop/ShopDlg';
import { DlgMgr } from '../../ui/DlgMgr';
import { pass } from '../../ui/fixture';
import { NotifyMgr } from '../../ui/notify/NotifyMgr';
import { PictureWait } from '../../ui/PictureWait';
import { guideSlot } from '../../ui/services';
import { guides } from './fillings';
import { GuideDlg } from './GuideDlg';
import { GuideMgr } from './GuideMgr';
import { centreOf } from './targets';

const say: GuideStep = { type: 0, tip: { desc: '你好' } };
const press: GuideStep = { type: 1, btn: 'start' };
const wait: GuideStep = { type: 4 };

let mgr: GuideMgr;
let complaints: ReturnType<typeof vi.spyOn>;

/** The game starts for a player with these data, and the guide Login has these steps. */
function start(steps: GuideStep[], role: Record<string, unknown> = {}): void {
  complaints = vi.spyOn(console, 'error').mockImplementation(() => {});
  openHome(role);
  Cfg.GuideCfg.Login = steps;
  guideSlot.fill(guides);
  mgr = GuideMgr.me;
  DlgMgr.fetchDlg(MainDlg);
  complaints.mockClear();
}

function tap(x: number, y: number): void {
  pointer.press(x, y);
  pointer.release(x, y);
}
function tapOn(object: GObject): void {
  const { x, y } = centreOf(object);
  tap(x, y);
}

const digButton = () => DlgMgr.getDlg(MainDlg)!.bottomComp.GetUIChild('digBtn')!;
const isPointing = () => DlgMgr.getDlg(GuideDlg) !== null;
const saved = (key: string) => StorageEntry.remote.getValue<unknown>(key, null);
const running = () => (mgr.isGuiding ? mgr.guidingIdx : null);

beforeEach(() => homeDoorSlot.fill({ digLevels: () => {} }));
afterEach(() => {
  mgr.skipCurGuide();
  vi.restoreAllMocks();
});

it('leads from step to step: by a press anywhere, by its button, by the game', () => {
  start([{ ...say, reportId: 401 }, { ...press, noSave: true }, wait, { ...press, selfTrigger: true, reportId: 404 }]);
  const ended = vi.fn();
  mgr.on(GuideMgr.Event.GuideEnd, null, ended);
  mgr.startGuide('Login');
  expect([running(), NotifyMgr.me.enable, saved(GameDataKey.CurGuideStep)]).toEqual([
    0,
    false,
    { name: 'Login', step: 0 },
  ]);
  tap(5, 5);
  expect([running(), saved(GameDataKey.CurGuideStep), saved(GameDataKey.Guide_t_4)]).toEqual([
    1,
    { name: 'Login', step: 0 },
    401,
  ]);
  tap(5, 5);
  expect(running()).toBe(1);
  tapOn(digButton());
  expect([running(), isPointing(), saved(GameDataKey.CurGuideStep)]).toEqual([2, false, { name: 'Login', step: 2 }]);
  mgr.triggerNextGuide('Login', 1);
  mgr.triggerNextGuide('Fish', 2);
  expect(running()).toBe(2);
  mgr.triggerNextGuide('Login', 2);
  tapOn(digButton());
  expect([running(), ended.mock.calls]).toEqual([3, []]);
  mgr.triggerNextGuide('Login', 3);
  expect([running(), isPointing(), NotifyMgr.me.enable, ended.mock.calls]).toEqual([null, false, true, [['Login']]]);
  expect([saved(GameDataKey.DoneGuide), saved(GameDataKey.CurGuideStep)]).toEqual([['Login'], null]);
  mgr.startGuide('Login');
  expect(running()).toBeNull();
});

it('refuses a second guide, one without steps and a step that there isn’t', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  start([say]);
  mgr.startGuide('Swim');
  mgr.startGuide('Login', 1);
  expect([running(), complaints.mock.calls]).toEqual([
    null,
    [
      ['引导配置不存在！', 'Swim'],
      ['起始步骤错误，未配置:', 1],
    ],
  ]);
  mgr.startGuide('Login');
  mgr.startGuide('Fish');
  expect([mgr.checkIsGuiding('Login'), warn.mock.calls.length]).toEqual([true, 1]);
});

it.each([
  { what: 'waits for the one that was left', left: { name: 'Login', step: 1 }, started: false, restarted: 1 },
  { what: 'forgets one that is done', left: { name: 'Fish', step: 1 }, started: true, restarted: 0 },
  { what: 'forgets one that has no such step any more', left: { name: 'Login', step: 9 }, started: true, restarted: 0 },
  { what: 'forgets one that there isn’t any more', left: { name: 'Swim', step: 0 }, started: true, restarted: 0 },
])('after a stop, $what', ({ left, started, restarted }) => {
  openHome();
  start([say, say], { [GameDataKey.CurGuideStep]: left, [GameDataKey.DoneGuide]: ['Fish'] });
  mgr.startGuide('Login');
  expect(mgr.isGuiding).toBe(started);
  mgr.tryRestartGuide();
  expect(running()).toBe(restarted);
});

it('keeps its first words for when the loading screen has gone', () => {
  start([say, say]);
  engine.isHidden = true;
  mgr.startGuide('Login');
  tap(5, 5);
  expect([running(), Boolean(DlgMgr.getDlg(GuideDlg))]).toEqual([0, false]);
  engine.isHidden = false;
  mgr.tryRestartGuide();
  expect([running(), Boolean(DlgMgr.getDlg(GuideDlg))]).toEqual([0, true]);
});

it('counts as done from the step that says so, whatever is still shown', () => {
  start([{ ...say, saveTo: 9 }, say]);
  mgr.startGuide('Login');
  tap(5, 5);
  expect([running(), saved(GameDataKey.DoneGuide), saved(GameDataKey.CurGuideStep)]).toEqual([1, ['Login'], null]);
  tap(5, 5);
  expect(saved(GameDataKey.DoneGuide)).toEqual(['Login']);
});

it.each([
  { delay: true as const, seconds: 0.4 },
  { delay: 2, seconds: 2 },
])('takes all presses during a pause of $seconds s', ({ delay, seconds }) => {
  start([{ ...press, delay }, say]);
  const opened = vi.fn();
  homeDoorSlot.fill({ digLevels: opened });
  mgr.startGuide('Login');
  pass(seconds - 0.1);
  tapOn(digButton());
  expect([isPointing(), opened.mock.calls.length]).toEqual([false, 0]);
  pass(0.2);
  expect(isPointing()).toBe(true);
  tapOn(digButton());
  expect([running(), opened.mock.calls.length]).toEqual([1, 1]);
});

it('shows nothing when it is skipped during a pause', () => {
  start([{ ...press, delay: 1 }]);
  mgr.startGuide('Login');
  mgr.skipCurGuide();
  pass(2);
  expect([isPointing(), saved(GameDataKey.DoneGuide), NotifyMgr.me.enable]).toEqual([false, ['Login'], true]);
});

it('waits for its target, and keeps the first one', () => {
  start([{ type: 1, btn: 'egg' }, say, say]);
  mgr.startGuide('Login');
  pass(1);
  expect(isPointing()).toBe(false);
  const other = DlgMgr.getDlg(MainDlg)!.bottomComp.GetUIChild('moreListBtn')!;
  guides.bindBtn('egg', digButton());
  guides.bindBtn('egg', other);
  expect([isPointing(), complaints.mock.calls]).toEqual([true, [['GuideMgr 重复绑定按钮：', 'egg']]]);
  guides.unbindBtn('egg', other);
  tapOn(digButton());
  expect(running()).toBe(1);
});

it('goes on when the button has closed its own screen', () => {
  start([{ type: 1, btn: 'open' }, say]);
  DlgMgr.fetchDlg(TicketOpenDlg);
  pass(0.3);
  const dlg = DlgMgr.getDlg(TicketOpenDlg)!;
  const button = dlg.GetButton('openBtn')!;
  button.clearClick().onClick(null, () => {
    guides.unbindBtn('open', button);
    button.dispose();
  });
  mgr.startGuide('Login');
  tapOn(button);
  expect(running()).toBe(1);
});

it('never points at what another screen covers, and leads back to a screen that was left', () => {
  start([press, { type: 1, btn: 'open', noSave: true }]);
  mgr.startGuide('Login');
  DlgMgr.fetchDlg(TicketOpenDlg);
  pass(0.5);
  expect(isPointing()).toBe(false);
  DlgMgr.closeDlg(TicketOpenDlg);
  pass(0.5);
  expect(isPointing()).toBe(true);
  for (let detour = 0; detour < 3; detour += 1) {
    tapOn(digButton());
    expect(running()).toBe(1);
    pass(3);
    expect([running(), isPointing()]).toEqual([0, true]);
  }
  const ended = vi.fn();
  mgr.on(GuideMgr.Event.GuideEnd, null, ended);
  tapOn(digButton());
  pass(3);
  expect([running(), saved(GameDataKey.DoneGuide), ended.mock.calls]).toEqual([null, ['Login'], [['Login']]]);
});

it('waits for a screen that is still to be drawn', () => {
  start([{ type: 1, btn: 'egg' }, say]);
  DlgMgr.fetchDlg(ShopDlg);
  pass(1);
  const { window } = DlgMgr.getDlg(ShopDlg)!;
  guides.bindBtn('egg', DlgMgr.getDlg(ShopDlg)!.GetList('list')!.children[0]);
  window.displayObject.view.renderable = false;
  mgr.startGuide('Login');
  expect(isPointing()).toBe(false);
  window.displayObject.view.renderable = true;
  pass(0.2);
  expect(isPointing()).toBe(true);
});

it('shows a place when its screen is drawn, and no tap ends words that nobody has read', () => {
  start([{ type: 2, rectui: { x: 100, y: 100, width: 100, height: 100 } }, say]);
  const isHolding = vi.spyOn(PictureWait, 'isHolding', 'get').mockReturnValue(true);
  mgr.startGuide('Login');
  tap(9, 9);
  pass(1);
  expect([running(), isPointing()]).toEqual([0, false]);
  isHolding.mockReturnValue(false);
  pass(0.2);
  expect(isPointing()).toBe(true);
  tap(9, 9);
  expect(running()).toBe(1);
});

it('holds still the list in which it points at something, and nothing else', () => {
  start([{ type: 1, btn: 'egg' }, say]);
  DlgMgr.fetchDlg(ShopDlg);
  pass(1);
  const list = DlgMgr.getDlg(ShopDlg)!.GetList('list')!;
  guides.bindBtn('egg', list.children[0]);
  mgr.startGuide('Login');
  expect([isPointing(), list.scroll!.dragEnabled]).toEqual([true, false]);
  mgr.skipCurGuide();
  expect(list.scroll!.dragEnabled).toBe(true);
});

it.each([
  { how: 'the player has come there', act: () => VornPark.me.locateBuilding(0, false), after: 1 },
  { how: 'five seconds are over', act: () => {}, after: 6 },
])('shows the gate when $how, and opens the park there', ({ act, after }) => {
  start([]);
  VornPark.me.locateBuilding(1);
  mgr.startGuide('Active', Cfg.SelfTriggerGuideStep.Active.dragScene);
  pass(3);
  act();
  pass(after);
  expect([VornPark.me.curBuildingIndex, mgr.checkIsGuiding('Park'), mgr.guidingIdx]).toEqual([0, true, 0]);
  expect(saved(GameDataKey.DoneGuide)).toEqual(['Active']);
});

it('leaves the park alone once it is skipped', () => {
  start([]);
  VornPark.me.locateBuilding(1);
  mgr.startGuide('Active', Cfg.SelfTriggerGuideStep.Active.dragScene);
  pass(3);
  mgr.skipAllGuides();
  pass(6);
  expect([VornPark.me.curBuildingIndex, mgr.isGuiding]).toEqual([1, false]);
  expect(saved(GameDataKey.DoneGuide)).toEqual(Object.values(Cfg.GuideName));
});
