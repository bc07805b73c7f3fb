import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ItemBag } from '../data/items/ItemBag';
import { RpcServer } from '../data/records/RpcServer';
import { Cfg } from '../foundation/Cfg';
import { TimeUtil } from '../foundation/TimeUtil';
import { openScreens, play } from '../park/dialogs/fixture';
import { functionSlot } from '../park/services';
import { DlgMgr } from '../ui/DlgMgr';
import { MessageTip } from '../ui/dialogs/MessageTip';
import { pass } from '../ui/fixture';
import { NotifyMgr } from '../ui/notify/NotifyMgr';
import { NotifyNodeID } from '../ui/notify/NotifyNodeID';
import { guideSlot } from '../ui/services';
import { DailyPlayDlg } from './DailyPlayDlg';

/** These functions are open; the others open at their park levels. */
function openHub(...open: string[]): DailyPlayDlg {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  play();
  Object.assign(Cfg.KnockEggCfg, { goldTimes: 5, freeTimes: 1, silverTimes: 4 });
  for (const [name, entry] of Object.entries(Cfg.FuncList)) entry.name = name;
  for (const name of open) RpcServer.funcData._internal_unlockFunc(name);
  functionSlot.fill(RpcServer.funcData);
  DlgMgr.fetchDlg(DailyPlayDlg);
  return DlgMgr.getDlg(DailyPlayDlg)!;
}

const cells = (dlg: DailyPlayDlg) => dlg.GetList('funcList')!.children.map((cell) => cell.asCom!);
const texts = (dlg: DailyPlayDlg) =>
  cells(dlg).map(
    (cell) => cell.getChild(cell.getController('isLock')!.pageName === 'no' ? 'restTxt' : 'unlockLv')!.text,
  );

beforeEach(() => {
  const { knockEgg, fishBtn, exploreBtn, battle, hopscotch } = NotifyNodeID;
  for (const id of [knockEgg, fishBtn, exploreBtn, battle, hopscotch]) NotifyMgr.me.regNode(id, () => '');
});

afterEach(() => vi.restoreAllMocks());

it('lists what opens first at the top, and shows each once when one opens meanwhile', () => {
  const dlg = openHub('knockEgg');
  expect(texts(dlg)).toEqual(['今日次数：10', '10级解锁', '13级解锁', '20级解锁', '34级解锁']);
  RpcServer.funcData._internal_unlockFunc('fish');
  expect(texts(dlg)).toEqual(['今日次数：10', '钓鱼券：0', '13级解锁', '20级解锁', '34级解锁']);
  const tip = vi.spyOn(MessageTip, 'popLittleTip').mockReturnValue();
  cells(dlg)[2].event('click');
  expect([tip.mock.calls, openScreens()]).toEqual([[['尚未解锁']], 'DailyPlayDlg']);
  cells(dlg)[1].event('click');
  pass(1);
  expect(openScreens()).toBe('FishingChooseDlg');
});

it('counts down to midnight, and on to the next one', () => {
  const now = vi.spyOn(TimeUtil, 'now', 'get').mockReturnValue(new Date(2026, 4, 3, 23, 59, 58, 500));
  const dlg = openHub('battle');
  expect(texts(dlg)[3]).toBe('距刷新：01秒');
  now.mockReturnValue(new Date(2026, 4, 4));
  pass(1.1);
  expect(texts(dlg)[3]).toBe('距刷新：24时');
});

it('counts the tickets that are bought while the shop lies over it', () => {
  const dlg = openHub('fish');
  ItemBag.me.addItem(ItemBag.FishingTicket, 5);
  pass(1.1);
  expect(texts(dlg)).toContain('钓鱼券：5');
});

it('points at a side game for a while, and has the target of a guide in view', () => {
  guideSlot.fill({ isGuiding: () => true, checkIsGuiding: (name) => name === Cfg.GuideName.Hopscotch });
  const dlg = openHub('hopscotch');
  const list = dlg.GetList('funcList')!;
  const { y, height } = cells(dlg)[4];
  expect(y + height - list.scroll!.posY).toBeLessThanOrEqual(list.height);
  const hand = cells(dlg)[4].getChild('hand')!;
  dlg.showGuidHand(Cfg.DailyPlayCfg.funcType.hopscotch);
  dlg.showGuidHand(99);
  pass(Cfg.DailyMissionCfg.guidHandShowTime - 0.1);
  // Asked for again, it stays for the whole time again.
  dlg.showGuidHand(Cfg.DailyPlayCfg.funcType.hopscotch);
  pass(Cfg.DailyMissionCfg.guidHandShowTime - 0.1);
  expect(hand.visible).toBe(true);
  pass(0.2);
  expect(hand.visible).toBe(false);
});
